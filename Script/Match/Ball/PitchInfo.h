#pragma once
// A pitch: how it is meant, and the path that follows from it.
#include "Script/Data/Tables/Records/Play.h"
#include "Script/Framework/MatchEnums.h"

struct PitchPastInfo {  // one tick of the path
    float m_fSpeed = 0;
    Vec3 m_vDirection, m_vPosition;
};

struct BasePitchInfo {  // what the pitcher means to throw
    ePitchType m_ePitchType = ePitchType::None;
    std::vector<PitchingPointData> m_dicPitchPoint;  // from the hand to the plate; own copies
    float m_fStatPitch = 0;                          // speed stat against the highest one
    float m_fMovement = 0;                           // 0 moves most
    float m_fStatControll = 0, m_fGaugeSpeed = 0, m_fGaugeControll = 0;
    int m_iRandControll = 0;
    float m_fSpeedRatio = 1;          // below 1 the same way takes longer
    Vec3 m_vStartPos, m_vEndPos;      // from the hand; aimed at
    Vec3 m_vErrorPos, m_vConvertPos;  // added to the aim: the miss, and the pitch's own arrival offset
    OrderedMap<int, std::vector<float>> m_RotationVariation;  // by point: its x and y offset for this pitch
    float m_fReductionSpeed = 0;                              // relative change of speed

    void Initialize();
    void CopyTo(const BasePitchInfo& source);
    void SetPitchPoint(const std::vector<PitchingPointData>& pitchPoints);
    // A point with a variation of its own moves by it; the others move by the sum of those before them, once a call.
    void AddVariation();
};

enum class eChangePointType { NonTarget, ChangePoint, NonChangePoint };

struct PitchBallInfo {  // the pitch of one ball
    BasePitchInfo m_pPitchInfo;
    Vec3 vNotInitEndPosition;                    // where the path ends; kept until the next one
    Vec3 m_vPitchPos;                            // the aim without miss and offset
    int m_iPassPoint = -1, m_iTargetPoint = -1;  // among the pitching points; -1: none
    std::vector<PitchPastInfo> m_dicPastPitchInfo;
    float m_fStartSpeed = 0, m_fViewSpeed = 0;  // metres a second; kilometres an hour for the board
    bool m_bIsSimulation = false;
    int m_iFrameToAll = 0;   // frames up to the plate; those for the catcher come on top
    int m_iFrame = 0;        // the next one to show
    float m_fAccumTime = 0;  // seconds since the last frame was shown
    float m_fBefroeHomingAngle = 0;

    void Initialize();
    void InitToSimulationInfo();
    void CopyTo(const PitchBallInfo& source);
    ePitchType PitchType() const { return m_pPitchInfo.m_ePitchType; }
    const PitchingPointData* GetPitchPoint(int index) const;
    const PitchingPointData* GetPitchPointToStart() const { return GetPitchPoint(0); }
    const PitchPastInfo* GetPastInfo(int frame) const;
    const PitchPastInfo* GetPastInfoToLast() const { return GetPastInfo(GetPastLastFrame()); }
    int GetPastLastFrame() const { return static_cast<int>(m_dicPastPitchInfo.size()) - 1; }
    Vec3 GetPastInfoToLastPosition() const;  // where the pitch arrives
    int GetSwingFream() const;               // at which a swing must start to meet it at the plate

    // Not called by the game itself.
    const PitchingPointData* GetPitchPointToEnd() const {
        return GetPitchPoint(static_cast<int>(m_pPitchInfo.m_dicPitchPoint.size()) - 1);
    }
};
