#pragma once
// A fielder whose throw is ordered before the ball reaches him catches and throws in one acrobatic motion.
#include "Script/Match/Ball/Skill/KXSkill.h"

class KXSkillAcrobaticCatch : public KXSkill {
public:
    void StepListener(KXAction* action, eGameStep before, eGameStep next) override;

private:
    static Routine<> DetectorEvent(Ref<KXAction> action);
};
