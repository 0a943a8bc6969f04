#pragma once
// A swing or bunt from its inputs to its outcome.
#include "Script/Game.h"

struct SimulInfoToHitFly;

struct SwingInfo {
    // Given by who orders the swing.
    ePitchType m_ePitchType = ePitchType::None;  // None for a bunt
    float m_fStatPitch = 0, m_fStatPitchSpin = 0;
    bool m_bIsPitcherMistake = false;
    Vec3 m_vBatPos;
    bool m_bIsAISwing = false, m_bIsPower = false;
    float m_fTickPart = 0;  // where between two ticks the button was pressed or released, 0 to 1

    // Added by the batter.
    float m_fStatContact = 0, m_fStatPower = 0;
    float m_fSwingReadyTic = 0;  // ticks from the swing's command to contact
    eDirection m_eDirToBatting = eDirection::None;
    float m_fHitBalancePoint = 0, m_fBuntDirection = 0;  // degrees
};

constexpr float FoulLine = 45;  // x of a hit's direction along a foul line, where its z is 45

struct HitData {         // the hit model's answer
    float m_fPower = 0;  // launch power; 0: no contact
    Vec3 m_vDirection;
    bool m_bIsPointBalance = false, m_bBatBroken = false, m_bDistanceUp = false;
    float m_fUpSwing = 0;                               // from 25 on the upper swing is shown
    eDirection3D m_eDirToHitFail = eDirection3D::None;  // where a missed ball passed the bat
    float m_fHitTiming = 0;
    Vec3 m_vBallPos, m_vBeforeBallPos, m_vArriveBallPos;  // contact, one tick before, where the pitch would have ended
    Bounds m_pAreaBound;
    std::shared_ptr<SwingInfo> m_pSwingInfo;
    float fX = 0, fX2 = 0;  // sideways force in flight, and its value at the launch
};

struct HitInfo {  // the outcome that batter, ball, fielders and messages read
    bool m_bPower = false, m_bIsBunt = false;
    float m_fPower = 0;
    Vec3 m_vDirection, m_vHitPos;
    eDecisionToHit m_eDecision = eDecisionToHit::None;
    eDirectionNine m_eDirSwing = eDirectionNine::None;
    std::shared_ptr<HitData> m_pHitData;
    std::shared_ptr<SimulInfoToHitFly> m_pSimulInfo;  // none without contact
    std::shared_ptr<SwingInfo> m_pSwingInfo;
    int m_iStateToSwing = -1;

    void Initialize() {
        HitInfo fresh;
        fresh.m_eDirSwing = m_eDirSwing;
        fresh.m_pHitData = m_pHitData;
        *this = fresh;
    }
    void SetInfo(float power, Vec3 direction, Vec3 hitPos) {
        m_fPower = power;
        m_vDirection = direction;
        m_vHitPos = hitPos;
    }
};

struct HitterInfo {  // the batter's flags for this pitch
    bool m_bIsPower = false, m_bIsDoSwing = false, m_bIsDoHit = false, m_bIsBunt = false, m_bSimulCtrl = false;
    int m_iHitTiming = 3;  // when the computer swings, in frames before the pitch ends
    void Initialize() { *this = {}; }
};

struct BoneInfo {  // a bat that changes hands at a frame of a clip
    int eventFream = 0;
    std::string boneName;
    Vec3 postion, rotate;
};
class ParentBoneChangeInfo {
public:
    explicit ParentBoneChangeInfo(std::vector<BoneInfo> events) : EventList(std::move(events)) {}
    int GetFream() const { return EventList[iIndex].eventFream; }
    const BoneInfo& GetBoneInfo() {  // and on to the next, round and round
        const BoneInfo& info = EventList[iIndex];
        iIndex = (iIndex + 1) % EventList.size();
        return info;
    }

private:
    std::vector<BoneInfo> EventList;
    size_t iIndex = 0;
};
