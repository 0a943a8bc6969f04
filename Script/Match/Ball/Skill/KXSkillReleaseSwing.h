#pragma once
// The batter charges his swing while the button is held: three steps of power, lost when he holds it too long. His
// charging states count the steps.
#include "Script/Match/Ball/Skill/KXSkill.h"

class KXSkillReleaseSwing : public KXSkill {
public:
    using KXSkill::ExchangeActionBySkill;
    eStateToHitter ExchangeActionBySkill(KXPlayerInfo* info, eStateToHitter state) override;
    void StepListener(KXAction* action, eGameStep before, eGameStep next) override;
    int GetSkillStat(KXPlayerInfo* info, eStatType stat) override;
};
