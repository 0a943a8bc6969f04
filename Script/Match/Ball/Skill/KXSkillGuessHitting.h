#pragma once
// The batter marks a spot of the strike zone. When the pitch ends inside the ellipse around it, his bat is drawn to the
// ball and his hit has a least angle and power.
#include "Script/Match/Ball/Skill/KXSkill.h"

class KXSkillGuessHitting : public KXSkill {
public:
    NAMED_ENUM(MessageIDX, NONE = 0, SETGUESSPOSITION, SKILLACTIVATED)

    void StepListener(KXAction* action, eGameStep before, eGameStep next) override;
    void SkillActiveMessageReceived(KXActor* actor, const Tcp::PVP::C2C_SkillActiveInfo& message) override;

    // The part of its way to the ball that the bat is moved.
    static float GetDataOfAimAccurency(const KXAction* batter);
    static float GetMinAngle(const KXPlayerInfo* info) { return static_cast<float>(Special(info, 4)); }
    static float GetMinPower(const KXPlayerInfo* info) { return static_cast<float>(Special(info, 5)); }

private:
    static void OpenGuess(KXAction* batter);
    static void FixGuess(KXAction* batter);
    static void JudgeGuess(KXAction* batter);
    static void ActiveEffectCorrectPitchType(KXAction* batter);
};
