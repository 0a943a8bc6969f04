#pragma once
// The batter's long flies bend round the fielders. The hit model bends them; this class gives the ball its effect.
#include "Script/Match/Ball/Skill/KXSkill.h"

class KXSkillLeftCurveShot : public KXSkill {
public:
    void ActiveEffect(KXPlayerInfo* info, eEffectActive trigger) override;
};
