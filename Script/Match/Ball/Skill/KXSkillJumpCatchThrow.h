#pragma once
// Once in a play the fielder sprints to the ball; when he jumps for it, the sprint is spent and his throw is faster.
#include "Script/Match/Ball/Skill/KXSkill.h"

class KXSkillJumpCatchThrow : public KXSkill {
public:
    using KXSkill::ExchangeActionBySkill;
    eStateToDefender ExchangeActionBySkill(KXPlayerInfo* info, eStateToDefender state) override;
    void StepListener(KXAction* action, eGameStep before, eGameStep next) override;
};
