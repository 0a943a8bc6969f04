#pragma once
// Good timing pays twice: a hit up the middle has more power, and a throw that is ordered around the moment of the
// catch is faster.
#include "Script/Match/Ball/Skill/KXSkill.h"

class KXSkillJustTimingBuff : public KXSkill {
public:
    void StepListener(KXAction* action, eGameStep before, eGameStep next) override;
    int GetSkillStat(KXPlayerInfo* info, eStatType stat) override;
    int GetThrowSpeedBySkill(KXPlayerInfo* info) override;

    // Whether a hit goes near enough to the middle. `side`: 0 in the middle, 45 on a foul line.
    static bool GetRatioOfGaugeActiveCondition(const KXPlayerInfo* info, float side);
    static float GetPowerSkillActivate(const KXAction* batter);  // factor of the hit's power
    static bool IsAvailableToActiveThrow(const KXPlayerInfo* info);

private:
    static Routine<> DetectorEvent(Ref<KXAction> fielder);
    static void UpdateWindow(KXAction* fielder, int ticksToCatch);
};
