#pragma once
// The skills that change a swing or a pitch by more than a number of their row: what the coach and the fielders ask
// them.
#include "Script/Match/Ball/Skill/KXSkill.h"

class KXSkillGuessHitting : public KXSkill {
public:
    virtual float GetDataOfAimAccurency(KXAction* pHitter) = 0;  // part of the way that the bat moves to the ball
    virtual float GetMinAngle(KXPlayerInfo* pInfo) = 0;
    virtual float GetMinPower(KXPlayerInfo* pInfo) = 0;
};

class KXSkillOneTimeSwing : public KXSkill {
public:
    virtual float GetMinPower(KXPlayerInfo* pInfo) = 0;
};

class KXSkillJustTimingBuff : public KXSkill {
public:
    virtual bool GetRatioOfGaugeActiveCondition(KXPlayerInfo* pInfo, float fValue) = 0;  // 45 on a foul line
    virtual bool IsAvailableToActiveThrow(KXPlayerInfo* pInfo) = 0;
    virtual float GetPowerSkillActivate(KXAction* pHitter) = 0;
};

class KXSkillDirectionDistanceUp : public KXSkill {
public:
    virtual float GetPowerSkillActivate(KXAction* pHitter) = 0;
};

class KXSkillControlGauge : public KXSkill {
public:
    virtual float ControlFrameCount(KXAction* pPitcher) = 0;  // factor of a miss, by how long the gauge is held
    virtual void HoldPitchingGauge(KXAction* pPitcher) = 0;
};
