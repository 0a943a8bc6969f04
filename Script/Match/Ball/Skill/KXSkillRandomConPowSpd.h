#pragma once
// The batter falls into one of three trances, which raises his power, his contact or his speed. His start motion
// draws it; the trances of power and contact are over when he leaves the box.
#include "Script/Match/Ball/Skill/KXSkill.h"

class KXSkillRandomConPowSpd : public KXSkill {
public:
    void StepListener(KXAction* action, eGameStep before, eGameStep next) override;
};
