#pragma once
// A strong, slow player: more power at the plate, and no hurry on the bases or in the field.
#include "Script/Match/Ball/Skill/KXSkill.h"

class KXSkillDefenseSlow : public KXSkill {
public:
    void StepListener(KXAction* action, eGameStep before, eGameStep next) override;
};
