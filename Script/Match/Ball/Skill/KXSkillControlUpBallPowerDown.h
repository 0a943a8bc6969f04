#pragma once
// With runners on base the pitcher's pitches are finer and come off the bat more softly. He braces himself once, and
// his effect then lasts until the bases are empty.
#include "Script/Match/Ball/Skill/KXSkill.h"

class KXSkillControlUpBallPowerDown : public KXSkill {
public:
    void StepListener(KXAction* action, eGameStep before, eGameStep next) override;
};
