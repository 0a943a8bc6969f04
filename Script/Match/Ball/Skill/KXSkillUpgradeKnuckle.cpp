/*
 * Gives a knuckleball a bonus that depends on the one or two pitches before it. When the pitch
 * type is chosen, the matching sequence is found in a table and its number stored in the Active
 * record, which the stat query reads until the pitch is over. While the user is still choosing, a
 * balloon shows the gain a knuckleball would bring. The history is cleared for a new batter, so
 * sequences do not reach across batters.
 */
#include "Script/Match/Ball/Skill/KXSkillUpgradeKnuckle.h"

#include "Script/Data/Texts/Extensions.h"
#include "Script/Framework/Ids/eCommonEffect.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXAction.h"
#include "Script/Match/Ball/Skill/StatPanel.h"
#include "Script/Match/Control/SkillControls.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Players/MatchNow.h"

using enum eGameStep;

namespace {

using BallSequence = KXSkillUpgradeKnuckle::BallSequence;
constexpr eSkillRecord Active = eSkillRecord::Active_UpgradeKnuckle;

struct Sequence {
    ePitchType secondBefore, before;  // None: any
    eString label;
    std::string_view unit;
    eCommonEffect effect;
    std::optional<eStatType> raises;
};
constexpr ePitchType Any = ePitchType::None, T = ePitchType::TwoSeam, C = ePitchType::Curve, K = ePitchType::Knuckle;
constexpr Sequence Sequences[] = {
    // in the order of BallSequence
    {Any, T, eString::Oskar_Knuckle_2_N, "", eCommonEffect::FX_Skill_Baz_01, eStatType::Spin},
    {T, T, eString::Oskar_Knuckle_2_N, "", eCommonEffect::FX_Skill_Baz_02, eStatType::Spin},
    {Any, C, eString::Oskar_Knuckle_C_N, "", eCommonEffect::FX_Skill_Baz_03, eStatType::Velocity},
    {C, C, eString::Oskar_Knuckle_C_N, "", eCommonEffect::FX_Skill_Baz_04, eStatType::Velocity},
    {T, C, eString::Oskar_Knuckle_2C_N, "%", eCommonEffect::FX_Skill_Baz_05, {}},
    {C, T, eString::Oskar_Knuckle_C2_N, "", eCommonEffect::FX_Skill_Baz_06, eStatType::Movement},
    {Any, K, eString::Oskar_Knuckle_N_N, "%", eCommonEffect::FX_Skill_Baz_07, {}},
    {K, K, eString::Oskar_Knuckle_N_N, "%", eCommonEffect::FX_Skill_Baz_08, {}},
};
// Sequence numbers start at 1, so TK is row 0. NONE must not come here: 0 - 1 wraps round to a
// huge index.
const Sequence& RowOf(BallSequence sequence) { return Sequences[static_cast<size_t>(sequence) - 1]; }

}  // namespace

void KXSkillUpgradeKnuckle::StepListener(KXAction* action, eGameStep before, eGameStep next) {
    KXSkillRecordInfo& record = RecordOf(action);
    if (next == eGameStep::EnterHitter) record.ClearBeforePitchType();
    // Stands ahead of the check for the pitcher, so a stale number is cleared even when someone
    // else is on the mound.
    if (next == InPlayReady || before == eGameStep::Pitching) record.SetSkillRecord(Active, 0);
    if (!IsNowPitcher(action->Info())) return;
    if (next == SelectBallType) ShowBalloon(action);
    if (before == SelectBallType) {
        const BallSequence sequence = SequenceEndingIn(action, MatchNow::Pitch());
        record.SetSkillRecord(Active, static_cast<int>(sequence));
        if (sequence != BallSequence::NONE) action->PlayEffectTogether(RowOf(sequence).effect);
    }
    if (before == StartPitch && IsOnCondition(action->Info())) StatPanel::SetSimplePlayerInfo();
}

BallSequence KXSkillUpgradeKnuckle::GetKnuckleballEffect(ePitchType secondBefore, ePitchType before, ePitchType now) {
    if (now != K || IsExerciseMode()) return BallSequence::NONE;
    // A full match of both pitches is tried before the rows that ignore the older one. Curve,
    // two-seam, knuckle gives CTK; knuckle, two-seam, knuckle has no full row and falls back to
    // TK. With no earlier pitch nothing matches, since no row has None as its `before`.
    for (ePitchType first : {secondBefore, Any})
        for (size_t i = 0; i < std::size(Sequences); ++i)
            if (Sequences[i].secondBefore == first && Sequences[i].before == before)
                return static_cast<BallSequence>(i + 1);
    return BallSequence::NONE;
}

BallSequence KXSkillUpgradeKnuckle::GetActiveSequence(const KXPlayerInfo* info) {
    return static_cast<BallSequence>(info->SkillRecordInfo.GetSkillRecord(Active));
}

BallSequence KXSkillUpgradeKnuckle::SequenceEndingIn(const KXAction* pitcher, ePitchType now) {
    const KXGameState& state = *Single::GameState();
    // A foul with two strikes does not raise the count, but strikes and balls then already make 2,
    // which is as far back as the lookup goes.
    const int thrown =
        Single::Hard()->StaticCount() ? state.m_iPitchCntPerOneHitter : state.m_iStrikeCount + state.m_iBallCount;
    const auto earlier = [&](int back) {
        // With one pitch thrown, back 0 is read and back 1 gives None, so only a two-pitch
        // sequence can match.
        return thrown > back ? RecordOf(pitcher).GetBeforePitchType(back) : ePitchType::None;
    };
    return GetKnuckleballEffect(earlier(1), earlier(0), now);
}

// Tells the user what a knuckleball would gain now.
void KXSkillUpgradeKnuckle::ShowBalloon(const KXAction* pitcher) {
    const BallSequence sequence = SequenceEndingIn(pitcher, K);
    if (sequence == BallSequence::NONE || !IsUserFielding()) return;
    const Sequence& row = RowOf(sequence);
    const int gain = Special(pitcher->Info(), static_cast<int>(sequence));
    Controls().SetTextBalloon({Extensions::Get(row.label), Format("{0}{1}{2}", gain >= 1 ? "+" : "", gain, row.unit),
                               row.secondBefore != Any});
}

int KXSkillUpgradeKnuckle::GetSkillStat(KXPlayerInfo* info, eStatType stat) {
    const BallSequence sequence = GetActiveSequence(info);
    // A row without a stat never equals `stat`, so TCK, KK and KKK add nothing here.
    return sequence != BallSequence::NONE && RowOf(sequence).raises == stat ? Special(info, static_cast<int>(sequence))
                                                                            : 0;
}
