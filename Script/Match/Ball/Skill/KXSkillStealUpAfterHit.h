#pragma once
// After a hit the player steals more surely, and after a steal he hits harder.
#include "Script/Match/Ball/Skill/KXSkill.h"

class KXSkillStealUpAfterHit : public KXSkill {
public:
    void StepListener(KXAction* action, eGameStep before, eGameStep next) override;
    std::string_view RunnerUIEffect(KXPlayerInfo* info) override;
};
