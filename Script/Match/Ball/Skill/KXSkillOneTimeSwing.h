#pragma once
// A few times in each plate appearance the batter arms a swing whose hit has a least power.
#include "Script/Match/Ball/Skill/KXSkill.h"

class KXSkillOneTimeSwing : public KXSkill {
public:
    void StepListener(KXAction* action, eGameStep before, eGameStep next) override;
    void SkillActiveMessageReceived(KXActor* actor, const Tcp::PVP::C2C_SkillActiveInfo& message) override;

    static void SetSkillCount(KXAction* batter, int count);  // uses in this plate appearance
    static bool CanSkillUse(const KXAction* batter);
    static float GetMinPower(const KXPlayerInfo* info) { return static_cast<float>(Special(info, 2)); }

private:
    static bool WantsToUse(const KXAction* batter);
    static void ActiveSkill(KXAction* batter);
    static void SetCountForUsingSkill(KXAction* batter);
    static void ActiveEffectCorrectPitchType(KXAction* batter);
};
