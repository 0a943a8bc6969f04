// The skills of a card, and whether each is on in the situation of the match.
#include <stdexcept>

#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/Records/Play.h"
#include "Script/Data/Tables/SkillTable.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Ball/Skill/KXSkill.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Players/MatchNow.h"
#include "Script/Match/Step/KXGameStepManager.h"

// ---- skill records

namespace {
const SkillData* SkillOf(int skillID) {
    return skillID != 0 && Single::TableData() ? TableOf<SkillTable>().Get_SkillData(skillID) : nullptr;
}
}  // namespace

void KXPlayerInfo::FindSkills() const {
    m_aSkillID = {Card().Skill1, Card().Skill2, Card().Skill3};
    std::ranges::transform(m_aSkillID, m_aSkill.begin(), SkillOf);
}
const SkillData* KXPlayerInfo::GetSkillData() const { return GetSkills()[0]; }
const SkillData* KXPlayerInfo::GetSkillData(int skillID) const {
    if (skillID == 0) return nullptr;
    const Skills& skills = GetSkills();
    for (size_t i = 0; i < skills.size(); ++i)
        if (m_aSkillID[i] == skillID) return skills[i];
    return SkillOf(skillID);
}
const SkillData* KXPlayerInfo::GetSkillCondition(eSkillCondition condition) const {
    for (const SkillData* skill : GetSkills())
        if (skill && skill->Condition == condition) return skill;
    return nullptr;
}
int KXPlayerInfo::GetValue(eSkillCondition condition, int index) const {
    const SkillData* skill = GetSkillCondition(condition);
    return skill ? skill->Special(index) : 0;
}
KXSkill* KXPlayerInfo::GetSkillObject() const { return GetSkillData() ? GetSkillData()->Skill.get() : nullptr; }
void KXPlayerInfo::ActiveSkillEffect(eEffectActive trigger) {
    if (KXSkill* skill = GetSkillObject()) skill->ActiveEffect(this, trigger);
}
std::string KXPlayerInfo::GetUISkillEffectForRunner() {
    KXSkill* skill = GetSkillObject();
    return skill ? std::string(skill->RunnerUIEffect(this)) : std::string();
}

// ---- conditions

namespace {

struct Moment {
    const KXPlayerInfo& me;
    const KXGameState& state;
    const KXPlayerInfo& pitcher;
    const KXPlayerInfo& batter;

    const KXSkillRecordInfo& Thrown() const { return pitcher.SkillRecordInfo; }  // what the pitcher's skills remember
    bool Defends() const { return MatchNow::Defends(me); }
    bool Attacks() const { return MatchNow::Attacks(me); }
    bool LeadsBy(int runs) const { return state.IsWinLoseToMyTeam(me.TeamUID, true, runs); }
    bool TrailsBy(int runs) const { return state.IsWinLoseToMyTeam(me.TeamUID, false, runs); }
    bool OnBase2or3() const { return state.IsMainSafeToBase2() || state.IsMainSafeToBase3(); }
    bool IsPitch(ePitchType type) const { return MatchNow::Pitch() == type; }
    int PastBall() const {  // pitches to this batter
        const KXUIStrikeZone* zone = Single::StrikeZone();
        return zone ? zone->m_iPastBallMarkIdx : 0;
    }
    // Both teams count their line-up alike, so a fielder has the number of some runner.
    bool Holds2or3() const {
        eBASE base = state.GetBaseToMainSafePlayer(me.eOrderID);
        return Attacks() && (base == eBASE::BASE_2 || base == eBASE::BASE_3);
    }
    bool Steals() const {
        const KXActionHitter* runner = MatchNow::Engine()->GetActionToAttacker(me.eOrderID);
        if (!runner || !Attacks() || MatchNow::IsStep(eGameStep::SelectBallType) ||
            MatchNow::IsStep(eGameStep::InPlayReady))
            return false;
        return runner->m_eBaseOfSteal() != eBASE::BASE_NONE && runner->m_eBaseOfSteal() != eBASE::BASE_RELAY;
    }
    bool HitsForPower() const {
        return batter.GetViewStatToPower(eSkillCondition::PowerHitter) >
               batter.GetViewStatToContact(eSkillCondition::PowerHitter);
    }
};
using Test = bool (*)(const Moment&);

// By condition. What has no test here belongs to the skill's own object.
constexpr auto Tests = [] {
    std::array<Test, static_cast<size_t>(eSkillCondition::OneTimeSwing) + 1> tests{};
#define ON(condition, test)                                                                                            \
    tests[static_cast<size_t>(eSkillCondition::condition)] = []([[maybe_unused]] const Moment& m) -> bool {            \
        return test;                                                                                                   \
    }
    ON(RightPitcher, m.pitcher.eThrowingHand() == eDirection::Right);
    ON(LeftPitcher, m.pitcher.IsThrowingLeft());
    ON(UnderPitcher, m.pitcher.ePitchForm() == ePitchForm::Under);
    ON(SidearmPitcher, m.pitcher.ePitchForm() == ePitchForm::Sidearm);
    ON(OnBase2or3, m.OnBase2or3());
    ON(DefenderOnBase2or3, m.OnBase2or3() && m.Defends());
    ON(OnBaseAll, m.state.IsMainSafeToALL());
    ON(PitchFirst, m.PastBall() == 0);
    ON(Strike2, m.state.m_iStrikeCount == 2);
    ON(Strike0, m.state.m_iStrikeCount == 0);
    ON(DefenderStrike0, m.state.m_iStrikeCount == 0 && m.Defends());
    ON(Inning9, m.state.m_iInningCount == 9);
    ON(AttackInning9, m.state.m_iInningCount == 9 && m.Attacks());
    ON(LoseScore, m.TrailsBy(1));
    ON(WinScore, m.LeadsBy(1));
    ON(LoseScore3over, m.LeadsBy(3));  // the names of these two stand the other way round
    ON(WinScore3over, m.TrailsBy(3));
    ON(GetBase2or3, m.Holds2or3());
    ON(MyHomerun, m.me.m_eLastRecordToBatter == eWriteRecordToBatter::HomerunHits);
    ON(NonRunner, m.state.GetRunnerCount() == 0);
    ON(DefenderNonRunner, m.state.GetRunnerCount() == 1 && m.Defends());  // one runner, whatever the name says
    ON(Hitter1, m.me.eHitterOrderID == eOrderHitters::Hitter_1);
    ON(Hitter4, m.me.eHitterOrderID == eOrderHitters::Hitter_4);
    ON(PitchingCount6, m.PastBall() > 5);
    ON(Stealing, m.Steals());
    ON(SameBall, m.Thrown().iSameBallCount > 0);
    ON(FoulRunSpeed, MatchNow::IsStep(eGameStep::FoulPlay));
    ON(LeftHitter, m.batter.eBattingHand() == eDirectionBatting::Left);
    ON(RightHitter, m.batter.eBattingHand() == eDirectionBatting::Right);
    ON(PowerHitter, m.HitsForPower());
    ON(OnBase3, m.state.IsMainSafeToBase3());
    ON(PitchFirstFourseam, m.IsPitch(ePitchType::FourSeam) && m.PastBall() == 0);
    ON(Ball0, m.state.m_iBallCount == 0);
    ON(Out0, m.state.IsNoOut());
    ON(Out2, m.state.Is2Out());
    ON(Fourseam, m.IsPitch(ePitchType::FourSeam));
    ON(Twoseam, m.IsPitch(ePitchType::TwoSeam));
    ON(Slider, m.IsPitch(ePitchType::Slider));
    ON(Curve, m.IsPitch(ePitchType::Curve));
    ON(Changeup, m.IsPitch(ePitchType::ChangeUp));
    ON(Fork, m.IsPitch(ePitchType::Fork));
    ON(Sinker, m.IsPitch(ePitchType::Sinker));
    ON(K, m.Thrown().iStrikeOutBuffCount > 0);
    ON(K2, m.Thrown().iContinuityMaxStrikeOut > 1);
    ON(K3, m.Thrown().iContinuityMaxStrikeOut > 2);
    ON(Doubleplay, m.Thrown().iDoubleOutBuffCount > 0);
    ON(Homerun, m.Thrown().bBeforeHitterHomerun);
    ON(Error, m.Thrown().iErrorBuffCount > 0);
    ON(VelocityByHit, m.Thrown().iHitBuffCount > 0);
    ON(ChangePitcher, m.Thrown().bChangePitcher);
    ON(SpinUpByScore, m.Thrown().bSpinUpByScore);
    ON(RunnerBuff, m.state.GetRunnerCount() > 0);
    ON(VelocityByHitAndScore, m.Thrown().bVelocityByHitAndScore && m.IsPitch(ePitchType::FourSeam) &&
                                  Single::GameStep() && Single::GameStep()->IsPitchingStepNow());
    ON(OnFaul, m.batter.SkillRecordInfo.iContinuityFoul > 0);
    ON(Strike2ControlArea, m.state.m_iStrikeCount == 2 && m.Defends());
    ON(BattingTalent, m.Attacks());
    ON(NoError, m.Defends());
    ON(Ball0_Pitcher, m.state.m_iBallCount == 0 && m.Defends());
    ON(PitcherControlUp, m.Defends());
    ON(GradeKiller, m.batter.eCardGrade() >= eCardGrade::Rare && m.Defends());
    ON(IncreasedPower, m.state.m_iInningCount > m.state.m_iInningBegin && m.Attacks());
    ON(KeepHittingConPowUp, m.batter.GetKeepHittingConPowUp(-1) > 0);
    ON(RunnerAddSliderUp, m.pitcher.GetRunnerAddSliderUp(true) > 0);
    ON(StrikeOutBuff, m.me.GetStrikeOutBuff() > 0);
    ON(PitchSuggest, m.Defends());
    ON(HomerunCelemony, m.Attacks());
    ON(FoulSpinUp, m.batter.SkillRecordInfo.iContinuityFoul > 0);
    ON(VelocityUpControlDown, true);
#undef ON
    return tests;
}();

}  // namespace

bool KXPlayerInfo::IsOnCondition(eSkillCondition condition, int attributeID) const {
    const KXGameState* state = MatchNow::State();
    const KXPlayerInfo* pitcher = MatchNow::Pitcher();
    const KXPlayerInfo* batter = MatchNow::Batter();
    if (!state || !pitcher || !batter) return false;
    try {
        auto index = static_cast<size_t>(condition);
        if (index < Tests.size() && Tests[index]) return Tests[index]({*this, *state, *pitcher, *batter});
        // Always the first skill's object, whichever skill was asked about.
        KXSkill* skill = GetSkillObject();
        return skill && skill->IsOnCondition(this);
    } catch (const std::exception& e) {
        std::throw_with_nested(
            std::runtime_error(Format("[KXPlayerInfo.IsOnCondition({0}, {1})] {2}", condition, attributeID, e.what())));
    }
}
bool KXPlayerInfo::IsOnCondition(int skillID) const {
    const SkillData* skill = GetSkillData(skillID);
    return skill && IsOnCondition(skill->Condition, skillID);
}
bool KXPlayerInfo::IsOnCondition() const {
    for (const SkillData* skill : GetSkills())
        if (skill) return IsOnCondition(skill->Condition, skill->SkillID);
    return false;
}
bool KXPlayerInfo::IsOnCondition(eSkillCondition condition) const {
    const SkillData* skill = GetSkillData();
    return skill && skill->Condition == condition && IsOnCondition(condition, skill->SkillID);
}

bool KXPlayerInfo::IsOnConditionSkillEffect(int skillID) const {
    const SkillData* skill = GetSkillData(skillID);
    if (!skill) return false;
    if (IsOnCondition(skill->Condition, skillID)) return true;
    const KXGameState* state = MatchNow::State();
    switch (skill->Condition) {
    case eSkillCondition::DefendErrorMinus: return state && state->IsCatchBallToFirster(eDefensePos);
    case eSkillCondition::ThrowErrorMinus:
    case eSkillCondition::ThrowLength:
    case eSkillCondition::FastStanding:
    case eSkillCondition::AccuracyThrow:
    case eSkillCondition::PerpectThrow:
    case eSkillCondition::DefenseAniFast: return true;
    case eSkillCondition::BuntRunSpeed: return iBuffSpeed > 0;
    case eSkillCondition::TeamThrowUp: return GetTeamThrowUp() > 0;
    case eSkillCondition::VelocityByHitAndScore: {
        const KXPlayerInfo* pitcher = MatchNow::Pitcher();
        return pitcher && pitcher->SkillRecordInfo.bVelocityByHitAndScore && !MatchNow::Attacks(*this);
    }
    case eSkillCondition::Strike2Control: return GetStrike2ControlSkill();
    case eSkillCondition::RunSpeedByChasingBall: return GetRunSpeedByChasingBallSkill() > 0;
    case eSkillCondition::ThrowAccuracy: return GetThrowAccuracySkill(false);
    case eSkillCondition::BoundByBunt: return GetBoundByBuntSkill(false) > 0;
    case eSkillCondition::FullCount: return GetFullCountSkill() > 1;
    case eSkillCondition::StealingPerfect: return GetStealingPerfectSkill();
    case eSkillCondition::OnBase2: return GetOnBase2() > 1;
    case eSkillCondition::RunningTo1B: return GetRunningTo1B(false) > 0;
    case eSkillCondition::SuperCatch: return IsSuperCatch();
    case eSkillCondition::ContactBuff: return state && MatchNow::Attacks(*this) && state->IsZeroCount(false);
    case eSkillCondition::ReduceAdventage: return GetBallReduceAdventage() < 1;
    case eSkillCondition::KeepHittingConPowUp: return GetKeepHittingConPowUp(-1) > 0;
    case eSkillCondition::RunnerAddSliderUp: return GetRunnerAddSliderUp(false) > 0;
    case eSkillCondition::StrikeOutBuff: return GetStrikeOutBuff() > 0;
    default: return state && skill->Skill && skill->Skill->IsEffectCondition(this);
    }
}
