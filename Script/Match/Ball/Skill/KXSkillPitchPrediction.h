#pragma once
// The batter says which type of pitch he expects. When it comes, he has more power and contact.
#include "Script/Match/Ball/Skill/KXSkill.h"

class KXSkillPitchPrediction : public KXSkill {
public:
    NAMED_ENUM(MessageIDX, ButtonSelected = 1, SkillActivated)

    void StepListener(KXAction* action, eGameStep before, eGameStep next) override;
    void SkillActiveMessageReceived(KXActor* actor, const Tcp::PVP::C2C_SkillActiveInfo& message) override;
    int GetSkillStat(KXPlayerInfo* info, eStatType stat) override;

private:
    static void OnGuess(KXAction* batter);
    static void JudgeGuess(KXAction* batter);
    static Routine<> AISelectPitchType(Ref<KXAction> batter);
    static void GuessBlindly(KXAction* batter);
    static void ActiveEffectCorrectPitchType(KXAction* batter);
};
