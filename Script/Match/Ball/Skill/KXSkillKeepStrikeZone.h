#pragma once
// The batter keeps a strike zone of his own in view while the pitch flies, when others see none.
#include "Script/Match/Ball/Skill/KXSkill.h"

class KXSkillKeepStrikeZone : public KXSkill {
public:
    void StepListener(KXAction* action, eGameStep before, eGameStep next) override;
};
