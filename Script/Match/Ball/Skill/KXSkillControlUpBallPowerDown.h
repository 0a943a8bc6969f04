#pragma once
// With runners on base the pitcher's pitches are finer and come off the bat more softly. He braces himself once, and
// his effect then lasts until the bases are empty.
#include "Script/Match/Ball/Skill/KXSkill.h"

class KXSkillControlUpBallPowerDown : public KXSkill {
public:
    // 1 while he is braced. It follows his effect, which can't be asked: effects may be switched off.
    static constexpr std::string_view Braced = "Hesketh_Braced";

    void StepListener(KXAction* action, eGameStep before, eGameStep next) override;
};
