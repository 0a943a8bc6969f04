#pragma once
// While a batted ball is in play, all three outfielders of the holder's side run faster.
#include "Script/Match/Ball/Skill/KXSkill.h"

class KXSkillOutfielderSpeedUp : public KXSkill {
public:
    void StepListener(KXAction* action, eGameStep before, eGameStep next) override;
};
