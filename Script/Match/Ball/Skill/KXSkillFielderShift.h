#pragma once
// The catcher lets the user shift the whole defence before each pitch, and points where it goes.
#include "Script/Match/Ball/Skill/KXSkill.h"

class KXSkillFielderShift : public KXSkill {
public:
    using KXSkill::ExchangeActionBySkill;
    eStateToCatcher ExchangeActionBySkill(KXActionCatcher* catcher, eStateToCatcher state) override;

private:
    static void CallBackEffect(KXAction* catcher);  // the user has chosen a shift
};
