#pragma once
// The pitcher's control area swells and shrinks on a triangle wave. The moment at which he starts the pitch holds it.
#include "Script/Match/Ball/Skill/KXSkill.h"

class KXSkillControlGauge : public KXSkill {
public:
    enum State { Plain, Fine, Wild };  // his nSkillStateValue: where on the wave he held the gauge

    void StepListener(KXAction* action, eGameStep before, eGameStep next) override;

    static float GetRatio(const KXAction* pitcher);           // the wave, 0 to 1, when it was held or else now
    static float ControlFrameCount(const KXAction* pitcher);  // factor of how far a pitch misses
    static void HoldPitchingGauge(KXAction* pitcher);         // once a pitch

private:
    static float GetTriangleWaveValue(float phase) { return 2 * (phase <= 0.5f ? phase : 1 - phase); }
};
