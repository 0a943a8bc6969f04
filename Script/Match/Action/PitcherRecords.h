#pragma once
// The pitch that a pitcher prepares or throws, and the one before it.
#include "Script/Framework/Enums/Pitch.h"
#include "Script/Match/Ball/PitchInfo.h"

struct PitchInfo {
    void InitPitchInfo() { *this = {}; }
    void SetPitchType(ePitchType type, eDirection hand);  // draws how this one pitch varies from its kind
    void SetPitchPos(Vec3 pos) { m_vPitchPos = {pos.x, pos.y, 0}; }
    bool IsErrorPitch() const { return m_eErrorDirection != eDirection::None; }
    bool IsErrorOrMistake() const { return IsErrorPitch() || m_bIsMistake; }

    ePitchType m_ePitchType = ePitchType::None;
    Vec3 m_vPitchPos;  // aimed at, in the plane of the strike zone
    Vec3 m_vErrorPos;  // the miss; zero: drawn when the ball leaves the hand
    float m_fGaugeSpeed = 0, m_fGaugeControll = 0;
    eDirection m_eErrorDirection = eDirection::None;  // a wild pitch, to this side
    bool m_bNoConvertPitchDirection = false;          // arrives where it is aimed, whatever its kind
    bool m_bIntentionFourBall = false;
    eBallPower m_bPower = eBallPower::None;
    OrderedMap<int, std::vector<float>> m_indexVariation;
    bool m_bIsMistake = false;
    std::shared_ptr<BasePitchInfo> m_pBasePitchInfo;  // made once a pitch
};

struct BeforePitchInfo {
    void Initialize() { *this = {}; }

    ePitchType m_ePitchType = ePitchType::None;
    Vec3 m_vPitchPos;
    float m_fGaugeSpeed = 0, m_fGaugeControll = 0;
    eDirection m_eErrorDirection = eDirection::None;
    bool m_bIsMistake = false, m_bIsSwing = false, m_bIsBunt = false, m_bIsStrike = false, m_bIsBall = false;

    // Not called by the game itself.
    bool IsSetData() const { return m_ePitchType != ePitchType::None; }
    bool IsNoSwing() const { return !m_bIsSwing && !m_bIsBunt; }
};
