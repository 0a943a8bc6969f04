#pragma once
// The batter is shown when to swing, whatever his league. The strike zone draws that ring; this class keeps the
// effects around him going while he bats.
#include "Script/Match/Ball/Skill/KXSkill.h"

class KXSkillBattingGuide : public KXSkill {
public:
    void StepListener(KXAction* action, eGameStep before, eGameStep next) override;

private:
    static Routine<> DuringHitter(Ref<KXAction> action);
};
