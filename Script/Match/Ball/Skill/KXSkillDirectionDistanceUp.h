#pragma once
// The batter points to left, centre or right field. A hit that goes there has more power.
#include "Script/Match/Ball/Skill/KXSkill.h"

class KXSkillDirectionDistanceUp : public KXSkill {
public:
    enum Direction { NoDirection, Left, Forward, Right };

    void StepListener(KXAction* action, eGameStep before, eGameStep next) override;

    // Draws the direction and notes it in his record. The same plate appearance always gives the same.
    static Direction SelectDirection(KXAction* batter);
    static float GetPowerSkillActivate(const KXAction* batter);  // factor of the hit's power
};
