// The 35 special skills: the class of each, when it is on, and when its effect shows.
#include "Script/Match/Ball/Skill/KXSkill.h"

#include "Script/Data/Tables/Records/Play.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Ball/Skill/KXSkillAcrobaticCatch.h"
#include "Script/Match/Ball/Skill/KXSkillBattingGuide.h"
#include "Script/Match/Ball/Skill/KXSkillControlGauge.h"
#include "Script/Match/Ball/Skill/KXSkillControlUpBallPowerDown.h"
#include "Script/Match/Ball/Skill/KXSkillDefenseSlow.h"
#include "Script/Match/Ball/Skill/KXSkillDirectionDistanceUp.h"
#include "Script/Match/Ball/Skill/KXSkillFielderShift.h"
#include "Script/Match/Ball/Skill/KXSkillGuessHitting.h"
#include "Script/Match/Ball/Skill/KXSkillJumpCatchThrow.h"
#include "Script/Match/Ball/Skill/KXSkillJustTimingBuff.h"
#include "Script/Match/Ball/Skill/KXSkillKeepStrikeZone.h"
#include "Script/Match/Ball/Skill/KXSkillLeftCurveShot.h"
#include "Script/Match/Ball/Skill/KXSkillOneTimeSwing.h"
#include "Script/Match/Ball/Skill/KXSkillOutfielderSpeedUp.h"
#include "Script/Match/Ball/Skill/KXSkillPitchPrediction.h"
#include "Script/Match/Ball/Skill/KXSkillPositionBuff.h"
#include "Script/Match/Ball/Skill/KXSkillRandomConPowSpd.h"
#include "Script/Match/Ball/Skill/KXSkillReleaseSwing.h"
#include "Script/Match/Ball/Skill/KXSkillStealUpAfterHit.h"
#include "Script/Match/Ball/Skill/KXSkillTieStatThrowRunspeedUp.h"
#include "Script/Match/Ball/Skill/KXSkillUpgradeKnuckle.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Players/MatchNow.h"

namespace {

using Player = const KXPlayerInfo&;

// These tests are stored as plain function pointers in the table below, so all take the player,
// whether they need him or not.
bool Always(Player) { return true; }
bool OutsidePractice(Player) { return !KXSkill::IsExerciseMode(); }
bool HasState(Player player) { return player.SkillRecordInfo.nSkillStateValue > 0; }
bool HasStateOutsidePractice(Player player) { return OutsidePractice(player) && HasState(player); }
// Stricter than HasState: the state must equal this card's own Skill1, so another positive value
// does not count.
bool IsArmed(Player player) { return player.SkillRecordInfo.nSkillStateValue == player.Card().Skill1; }

// ---- batters

bool IsOutspun(Player player) {  // the pitcher's spin is greater than the batter's own power
    // Compares the two men now facing each other, whoever holds the skill. Equal values do not
    // count: spin 80 against power 80 is false, and so is a missing pitcher or batter.
    const KXPlayerInfo *pitcher = MatchNow::Pitcher(), *batter = MatchNow::Batter();
    return OutsidePractice(player) && pitcher && batter && pitcher->ViewSpin() > batter->Get_MyStat(eStatType::Power);
}
bool BatterHasLooked(Player) {
    // Looks at the man at bat, not at the player passed in, so the result is the same for a holder
    // on either side.
    const KXPlayerInfo* batter = MatchNow::Batter();
    return batter && batter->SkillRecordInfo.iContinuousLookAt > 0;
}
bool IsInTrance(Player player) {
    // The side is checked as well, so a trance still on record does not count while his team is in
    // the field.
    return MatchNow::Attacks(player) && player.SkillRecordInfo.iTypeTrance != KXSkillRecordInfo::TranceType::NONE;
}
bool HasStolen(Player player) { return player.GetStealingSkillHitPower() > 0; }
// Wider than HasStolen, which the table uses alone for the effect: a raised chance to steal turns
// the skill on without showing it.
bool HasHitOrStolen(Player player) { return HasStolen(player) || player.GetStealingSkillForStealPercent() > 0; }

// ---- pitchers

bool HasTwoStrikes(Player) { return Single::GameState()->m_iStrikeCount == 2; }
bool PitchesWithRunners(Player player) { return KXSkill::IsNowPitcher(&player) && MatchNow::Runners() > 0; }
bool FollowsBreakingBall(Player player) {
    if (!KXSkill::IsNowPitcher(&player) || !OutsidePractice(player)) return false;
    const KXActionPitcher* pitcher = Single::Engine()->GetActionToPitcher();
    const KXGameState& state = *Single::GameState();
    // At a count of 0-0 the pitch before, if there was one, went to another batter, so at least
    // one ball or strike is needed. After a breaking ball that made it 1-0 the test is true.
    return pitcher && state.m_iBallCount + state.m_iStrikeCount > 0 &&
           KXHardKXT::IsPitchTypeBreakingBall(pitcher->m_pBeforePitchInfo.m_ePitchType);
}
bool FourSeamFollowsBreakingBall(Player player) {
    // FollowsBreakingBall alone decides the effect, so it can show before the pitcher has settled
    // on a four-seam.
    return FollowsBreakingBall(player) && MatchNow::Pitch() == ePitchType::FourSeam;
}
bool ThrowsKnuckleSequence(Player player) {
    return player.SkillRecordInfo.GetSkillRecord(eSkillRecord::Active_UpgradeKnuckle) > 0;
}
bool HasGainedByCalls(Player player) {  // by strikes and strike-outs on the mound, by balls at the plate
    const KXSkillRecordInfo& record = player.SkillRecordInfo;
    const SkillData& skill = *player.GetSkillData();
    // With a default of 0, three strikes at 2 each and one strike-out at 5 make 3 * 2 + 1 * 5 =
    // 11, so the skill is on. The sum for balls is not looked at on the mound.
    if (KXSkill::IsNowPitcher(&player))
        return record.iDefaultStatStrikeStrikeout + record.iCountStrikeAsPitcher * skill.Special(1) +
                   record.iStrikeOutCountAsPitcher * skill.Special(2) >
               0;
    // A player who is neither pitching nor batting gets false here, whatever his counters hold.
    return KXSkill::IsNowHitter(&player) &&
           record.iDefaultStatBallFaul + record.iCountBallAsHitter * skill.Special(3) > 0;
}

// ---- fielders

bool IsFlyOut(Player) { return Single::Judge()->m_bIsFlyOut; }
bool PlaysInfield(Player player) { return KXHardKXT::IsInFieldDefender(player.eDefensePos); }
bool PlaysKeystone(Player player) {
    return player.eDefensePos == eDefensePosition::BASE2 || player.eDefensePos == eDefensePosition::SHORTSTOP;
}
bool IsScoreTied(Player player) {
    return OutsidePractice(player) && !KXHardKXT::IsTutorialMode() && Single::GameState()->m_bIsSamePoint;
}

// Gives each class a plain function that fits Rule::make; each call builds a new object.
template<class Skill> std::shared_ptr<KXSkill> Make() { return std::make_shared<Skill>(); }

// One row ties a condition to its class and its two tests. Its members are an enum and plain
// pointers, so the table can be constexpr.
struct Rule {
    eSkillCondition condition;
    std::shared_ptr<KXSkill> (*make)();
    bool (*isOn)(Player);
    bool (*showsEffect)(Player) = nullptr;  // none: whenever it is on
};

struct SpecialSkills {
    using enum eSkillCondition;
    // Rows with plain KXSkill bring just their condition and override nothing. A fourth entry
    // separates the effect from the skill: PitchPrediction is on only while a state is set, yet
    // its effect may show at any time.
    static constexpr Rule Rules[] = {
        {BattingGuide, Make<KXSkillBattingGuide>, OutsidePractice},
        {RhythmHitting, Make<KXSkill>, OutsidePractice, IsOutspun},
        {AngleReduction, Make<KXSkill>, HasTwoStrikes},
        {PushHitBuff, Make<KXSkill>, Always},
        {LookingBuff, Make<KXSkill>, BatterHasLooked},
        {FlyoutThrowUp, Make<KXSkill>, IsFlyOut},
        {GunSlinger, Make<KXSkill>, Always},
        {GoldUp, Make<KXSkill>, Always},
        {SittingOn, Make<KXSkill>, OutsidePractice},
        {StrikeStrikeoutBallFaul, Make<KXSkill>, HasGainedByCalls},
        {RandomConPowSpd, Make<KXSkillRandomConPowSpd>, IsInTrance},
        {OutfielderSpeedUp, Make<KXSkillOutfielderSpeedUp>, Always},
        {KeepStrikeZone, Make<KXSkillKeepStrikeZone>, Always},
        {ControlUpBallPowerDown, Make<KXSkillControlUpBallPowerDown>, PitchesWithRunners},
        {DefenseSlow, Make<KXSkillDefenseSlow>, Always},
        {PitcherSpinUp, Make<KXSkill>, Always},
        {AcrobaticCatch, Make<KXSkillAcrobaticCatch>, Always},
        {TieStatThrowRunspeedUp, Make<KXSkillTieStatThrowRunspeedUp>, IsScoreTied},
        {IncreaseBallspeedAfterBreakingball, Make<KXSkill>, FourSeamFollowsBreakingBall, FollowsBreakingBall},
        {LeftCurveShot, Make<KXSkillLeftCurveShot>, Always},
        {SS2BStatUp, Make<KXSkill>, PlaysKeystone},
        {AllRunSpeedUp, Make<KXSkill>, OutsidePractice},
        {StealUpAfterHit, Make<KXSkillStealUpAfterHit>, HasHitOrStolen, HasStolen},
        {FastballToSlow, Make<KXSkill>, Always},
        {UpgradeKnuckle, Make<KXSkillUpgradeKnuckle>, ThrowsKnuckleSequence},
        {ReleaseSwing, Make<KXSkillReleaseSwing>, Always},
        {JumpCatchThrow, Make<KXSkillJumpCatchThrow>, Always},
        {PositionBuff, Make<KXSkillPositionBuff>, PlaysInfield},
        {FielderShift, Make<KXSkillFielderShift>, Always},
        {DirectionDistanceUp, Make<KXSkillDirectionDistanceUp>, OutsidePractice},
        {ControlGauge, Make<KXSkillControlGauge>, HasState},
        {JustTimingBuff, Make<KXSkillJustTimingBuff>, Always},
        {PitchPrediction, Make<KXSkillPitchPrediction>, HasState, Always},
        {GuessHitting, Make<KXSkillGuessHitting>, HasStateOutsidePractice},
        {OneTimeSwing, Make<KXSkillOneTimeSwing>, IsArmed},
    };
};

}  // namespace

// Searches the table and builds a fresh skill from the first matching row, so of two rows with the
// same condition only the upper one would count.
std::shared_ptr<KXSkill> KXSkill::Create(eSkillCondition condition) {
    for (const Rule& rule : SpecialSkills::Rules) {
        if (rule.condition != condition) continue;
        std::shared_ptr<KXSkill> skill = rule.make();
        skill->m_condition = condition;
        skill->m_isOn = rule.isOn;
        // Without a test of its own the effect shows just when the skill is on. Since each row has
        // isOn, m_showsEffect is not null for an object made here.
        skill->m_showsEffect = rule.showsEffect ? rule.showsEffect : rule.isOn;
        return skill;
    }
    // Conditions without a row end here, so a caller must allow for null.
    return nullptr;
}
