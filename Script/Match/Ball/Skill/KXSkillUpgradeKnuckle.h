#pragma once
// What the pitcher threw to this batter just before decides what his knuckleball gains.
#include "Script/Match/Ball/Skill/KXSkill.h"

class KXSkillUpgradeKnuckle : public KXSkill {
public:
    // T two-seam, C curve, K knuckleball, the oldest first. A sequence's number is also that of its special value.
    NAMED_ENUM(BallSequence, NONE = 0, TK, TTK, CK, CCK, TCK, CTK, KK, KKK)

    void StepListener(KXAction* action, eGameStep before, eGameStep next) override;
    int GetSkillStat(KXPlayerInfo* info, eStatType stat) override;

    // The whole sequence, or else that of the last two pitches.
    static BallSequence GetKnuckleballEffect(ePitchType secondBefore, ePitchType before, ePitchType now);
    static BallSequence GetActiveSequence(const KXPlayerInfo* info);  // of the pitch that is being thrown

private:
    static BallSequence SequenceEndingIn(const KXAction* pitcher, ePitchType now);
    static void ShowBalloon(const KXAction* pitcher);
};
