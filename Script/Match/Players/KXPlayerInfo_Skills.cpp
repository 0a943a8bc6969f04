// What the skills of a card do at one moment of play.
#include "Script/ClientGameData/OwnedCardStats.h"
#include "Script/Data/Tables/Records/Play.h"
#include "Script/Framework/EventManager.h"
#include "Script/Framework/Ids/eCommonEffect.h"
#include "Script/Framework/KXMath.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Match/Action/KXActionDefender.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Players/MatchNow.h"
#include "Script/Match/Players/OnSkillMusicEvent.h"
#include "Script/Match/Presentation/EffectManagerKXT.h"

namespace {

using enum eSkillCondition;

// -1 to 1: where a hit goes, in eighths of a turn to the left.
float Leftward(Vec3 dir) { return Atan2(dir.x, dir.z) * RadToDeg / -45.0f; }
float CurveShare(Vec3 dir) {  // 0 at the left line, 1 at the right one
    float side = Leftward(dir);
    return side < -1 ? 1 : Clamp01((1 - std::min(side, 1.0f)) / 2);
}

}  // namespace

// ---- look-ups over the three slots

const SkillData* KXPlayerInfo::LastSkill(eSkillCondition condition) const {
    const SkillData* last = nullptr;
    for (const SkillData* skill : GetSkills())
        if (skill && skill->Condition == condition) last = skill;
    return last;
}
float KXPlayerInfo::SumOfSpecial(eSkillCondition condition, int number) const {
    int total = 0;
    for (const SkillData* skill : GetSkills())
        if (skill && skill->Condition == condition) total += skill->Special(number);
    return static_cast<float>(total);
}
void KXPlayerInfo::ShowSkillEffect(eEffectActive trigger) const {
    KXActor* actor = MatchNow::Engine() ? MatchNow::Engine()->GetActorToPlayerSeq(PlayerSeq) : nullptr;
    if (actor && actor->Action) actor->Action->CheckSkillEffect(trigger);
}

// ---- batting

int KXPlayerInfo::GetTeamContactBuff() const {
    const SkillData* skill = GetSkillCondition(ContactBuff);
    return skill && MatchNow::Attacks(*this) ? skill->Special(1) : 0;
}
float KXPlayerInfo::GetBallReduceAdventage() const {
    const SkillData* skill = GetSkillCondition(ReduceAdventage);
    return skill && MatchNow::Attacks(*this) ? Percent(skill->Special(1)) : 1;
}
float KXPlayerInfo::GetOnBase2() const {
    const SkillData* skill = GetSkillCondition(OnBase2);
    return skill && MatchNow::Runners() >= 2 ? 1 + Percent(skill->Special(1)) : 1;
}
float KXPlayerInfo::GetFullCountSkill() const {
    const SkillData* skill = GetSkillCondition(FullCount);
    return skill && MatchNow::State() && MatchNow::State()->IsFullCount() ? 1 + Percent(skill->Special(1)) : 1;
}

// The limits always stand in the first skill; the skill itself may stand in any slot.
bool KXPlayerInfo::IsCurveShotSkill(float directionY, float power) const {
    const SkillData* first = GetSkillData();
    if (!first || !CheckSkillCondition(CurveShot)) return false;
    return KXMath::Round(power) >= static_cast<float>(first->Special(1)) &&
           KXMath::Round(directionY) >= static_cast<float>(first->Special(2));
}
bool KXPlayerInfo::IsLeftCurveShotSkill(float directionY, float power) const {
    const SkillData* first = GetSkillData();
    if (!first || !CheckSkillCondition(LeftCurveShot)) return false;
    float height = KXMath::Round(directionY);
    return KXMath::Round(power) >= static_cast<float>(first->Special(1)) &&
           height >= static_cast<float>(first->Special(2)) && height <= static_cast<float>(first->Special(3));
}
float KXPlayerInfo::GetCurveValueByLeftCurveShotSkill(Vec3 dir) const {
    const SkillData* first = GetSkillData();
    if (!first || !CheckSkillCondition(LeftCurveShot) || !Single::Judge() || !Single::Judge()->GetCurrentBall())
        return 0;
    return Mix(static_cast<float>(first->Special(4)), static_cast<float>(first->Special(5)), CurveShare(dir));
}
float KXPlayerInfo::GetDirectionRatio(Vec3 dir) { return Clamp(Leftward(dir), -1.0f, 1.0f); }
bool KXPlayerInfo::IsCurvePowerfulPush(float angle) const {
    const SkillData* first = GetSkillData();
    return first && CheckSkillCondition(PushHitBuff) && static_cast<float>(first->Special(3)) <= angle &&
           angle <= static_cast<float>(first->Special(4));
}

// ---- pitching and catching

bool KXPlayerInfo::DrawsSkill(eSkillCondition condition) const {
    const SkillData* skill = LastSkill(condition);
    return KXUtil::RandomTrue(skill ? Percent(skill->Special(1)) : 0);  // draws without the skill too
}
bool KXPlayerInfo::IsPitchingPrediction() const { return DrawsSkill(PitchingPrediction); }
bool KXPlayerInfo::GetPitchPercentSkill() const { return DrawsSkill(PitchPercent); }
bool KXPlayerInfo::GetPitchingEyeSkill() const { return DrawsSkill(PitchingEye); }
bool KXPlayerInfo::GetStrike2ControlSkill() const {
    return CheckSkillCondition(Strike2Control) && MatchNow::Defends(*this) && MatchNow::State()->m_iStrikeCount == 2;
}
bool KXPlayerInfo::GetGradeKiller() const {
    const KXPlayerInfo* batter = FirstSkill(GradeKiller) ? MatchNow::Batter() : nullptr;
    return batter && batter->eCardGrade() > eCardGrade::Common && MatchNow::Defends(*this);
}
bool KXPlayerInfo::IsPitchSuggest() const {
    return SkillRecordInfo.nSkillStateValue >= 0 && CheckSkillCondition(PitchSuggest);
}
int KXPlayerInfo::GetPitchSuggest() const {
    const SkillData* skill = LastSkill(PitchSuggest);
    return skill ? skill->Velocity : 0;
}
bool KXPlayerInfo::IsAutoCheckSkill() const {
    return SkillRecordInfo.nSkillStateValue >= 0 && CheckSkillCondition(AutoCheck);
}

float KXPlayerInfo::GetStrike2ControlArea() const {
    const SkillData* first = GetSkillData();
    if (!first || !MatchNow::Defends(*this)) return 1;
    if (first->Condition == Strike2ControlArea)
        return MatchNow::State()->m_iStrikeCount == 2 ? 1 - Percent(first->Special(1)) : 1;
    int furthestBase = IsOnCondition(ControlUpBallPowerDown) ? RunnerExist() : 0;
    return furthestBase >= 1 ? 1 + Percent(first->Special(2 * furthestBase - 1)) : 1;
}
int KXPlayerInfo::RunnerExist() {
    const KXGameState* state = MatchNow::State();
    if (!state) return 0;
    return state->IsRunner(eBASE::BASE_3)   ? 3
           : state->IsRunner(eBASE::BASE_2) ? 2
           : state->IsRunner(eBASE::BASE_1) ? 1
                                            : 0;
}
float KXPlayerInfo::GetPitcherControlUp() const {
    if (!CheckSkillCondition(PitcherControlUp) || !MatchNow::Defends(*this)) return 0;
    const KXPlayerInfo* pitcher = MatchNow::Pitcher();
    return pitcher && pitcher->CheckSkillCondition(ControlGauge) ? 0 : SumOfSpecial(PitcherControlUp, 1) * 0.01f;
}
float KXPlayerInfo::ControlUpByPitchCount() const {
    const SkillData* skill = FirstSkill(eSkillCondition::ControlUpByPitchCount);
    const KXPlayerInfo* pitcher = skill && MatchNow::Defends(*this) ? MatchNow::Pitcher() : nullptr;
    int pitches = pitcher ? pitcher->GetCountToPitch() : 0;
    return pitches >= 3 && pitches <= 5 ? Percent(skill->Special(pitches - 2)) : 0;
}

int KXPlayerInfo::GetLevel(bool isBoosted) const {
    if (!m_pServerPlayerInfo || !m_pServerPlayerInfo->Data) return KXHardKXT::BaseCradeLv(eCardGrade());
    int boost = isBoosted ? GetBoostLevel(m_pServerPlayerInfo->Data->player_idn) : 0;
    return boost != 0 ? boost : m_pServerPlayerInfo->Data->player_level;
}

int KXPlayerInfo::GetBuffDefend() const {
    const KXPlayerInfo* pitcher = MatchNow::Pitcher();
    return pitcher ? pitcher->GetLosingPointSkill() + pitcher->GetTeamDefendUp() : 0;
}
int KXPlayerInfo::GetLosingPointSkill() const {
    return SkillRecordInfo.bSpinUpByScore ? static_cast<int>(SumOf(DefendUpByScore, &SkillData::DefendUp)) : 0;
}
int KXPlayerInfo::GetTeamDefendUp() const { return static_cast<int>(SumOf(TeamDefendUp, &SkillData::DefendUp)); }
int KXPlayerInfo::GetChangePitcherSkill() const {
    return SkillRecordInfo.bChangePitcher ? static_cast<int>(SumOf(ChangePitcher, &SkillData::DefendUp)) : 0;
}
int KXPlayerInfo::GetBuffVelocity() const {
    const KXPlayerInfo* catcher = MatchNow::Catcher();
    return GetChangePitcherSkill() + (catcher && catcher->IsPitchSuggest() ? catcher->GetPitchSuggest() : 0);
}
int KXPlayerInfo::GetBuffSpin() const {
    const KXPlayerInfo* catcher = MatchNow::Catcher();
    bool helps = catcher && catcher->SkillRecordInfo.nSkillStateValue >= 0 && catcher->IsOnCondition(PitcherSpinUp);
    return GetChangePitcherSkill() + (helps ? catcher->GetSkillData()->Special(2) : 0);
}

// ---- what changes at an inning change, a strike-out

void KXPlayerInfo::SetAttributeStatToChangeInning() {
    CheckChangeInning();
    iBuffSpeed = 0;
    SkillRecordInfo.bSpinUpByScore = SkillRecordInfo.bChangePitcher = false;
    SkillRecordInfo.ResetSameBallInfo();
    SkillRecordInfo.ResetContinuousLookAt();
    SkillRecordInfo.ResetPitchTypes();
    SkillRecordInfo.SkillActivatedAfterInningStart = false;
}
void KXPlayerInfo::CheckChangeInning() {
    Health = std::min(Health + SumOf(ChangeInning, &SkillData::HealthUp), 100.0f);
}
void KXPlayerInfo::CheckRecoverByK() { Health = std::min(Health + SumOf(RecoverByK, &SkillData::HealthUp), 100.0f); }

void KXPlayerInfo::EffectAllRunSpeedUp(KXAction* action) {
    if (!action || !action->Info() || !IsOnCondition(AllRunSpeedUp)) return;
    constexpr eCommonEffect Aura = eCommonEffect::FX_Skill_Veda_05;
    Ref<SceneObject>& shownAt = action->Info()->SkillRecordInfo.SkillEffectContainer[AllRunSpeedUp];
    if (shownAt && shownAt.Get() == action->Body() && Single::Effect()->IsPlayEffect(Aura)) return;
    Single::Effect()->PlayEffectCommon(Aura, action->Body());
    shownAt = action->Body();
}
void KXPlayerInfo::SoundPlayAllRunSpeedUp() {
    if (!IsOnCondition(AllRunSpeedUp)) return;
    OnSkillMusicEvent event;
    event.eMusic = eSoundID::SoundBGM_Veda_01;
    event.fPitch = 1 + 0.02f * static_cast<float>(std::min(MatchNow::InningsPlayed() - SkillRecordInfo.StartInning, 4));
    EventManager::Instance().TriggerEvent(event);
}

// ---- running and bunting

float KXPlayerInfo::AddLeadLength() const { return 1 + Percent(GetValue(LeadLength, 1)); }
float KXPlayerInfo::AddSlidingLen() const { return 1 + Percent(GetValue(SlidingLength, 1)); }
float KXPlayerInfo::AddBuntArea() const { return Percent(GetValue(BuntScale, 1)); }
bool KXPlayerInfo::IsTagupSpeed() const { return FirstSkill(TagupSpeed) != nullptr; }
bool KXPlayerInfo::IsRunningToHome() const { return FirstSkill(RunningToHome) != nullptr; }
float KXPlayerInfo::GetHeadFirst(bool) const {
    const SkillData* skill = FirstSkill(HeadFirst);
    return skill && !MatchNow::Defends(*this) && MatchNow::IsStep(eGameStep::HitsPlay) ? Percent(skill->Special(1)) : 0;
}
bool KXPlayerInfo::GetStealingPerfectSkill() const {
    if (!CheckSkillCondition(StealingPerfect)) return false;
    for (eGameStep step : {eGameStep::StealPlay, eGameStep::CheckPlay, eGameStep::StartPitch, eGameStep::Pitching})
        if (MatchNow::IsStep(step)) return true;
    return false;
}
float KXPlayerInfo::GetStealingSkillForStealPercent() const {
    const SkillData* skill = GetSkillCondition(StealUpAfterHit);
    if (!skill) return 0;
    if (int kept = SkillRecordInfo.GetSkillRecord(eSkillRecord::hit_bertil); kept >= 1) return static_cast<float>(kept);
    return SkillRecordInfo.GetSkillRecord(eSkillRecord::hit) < 1 ? 0 : static_cast<float>(skill->Special(1));
}
float KXPlayerInfo::GetStealingSkillHitPower() const {
    const SkillData* skill = GetSkillCondition(StealUpAfterHit);
    if (!skill) return 0;
    if (int kept = SkillRecordInfo.GetSkillRecord(eSkillRecord::steal_bertil); kept >= 1) return Percent(kept);
    return SkillRecordInfo.GetSkillRecord(eSkillRecord::steal) < 1 ? 0 : Percent(skill->Special(2));
}
void KXPlayerInfo::IsBuntRunSpeed() { iBuffSpeed = static_cast<int>(SumOf(BuntRunSpeed, &SkillData::RunSpeedUp)); }

KXActionHitter* KXPlayerInfo::GetRunner() const {
    return MatchNow::Engine() ? MatchNow::Engine()->GetActionToAttacker(eOrderID) : nullptr;
}
float KXPlayerInfo::GetRunningTo1B(bool evenElsewhere) const {
    const SkillData* skill = FirstSkill(RunningTo1B);
    if (!skill || MatchNow::Defends(*this) || !MatchNow::IsStep(eGameStep::HitsPlay)) return 0;
    const KXActionHitter* runner = GetRunner();
    bool onHisWay = runner && runner->m_eBaseOfSafe() == eBASE::BASE_HOME;
    return evenElsewhere || onHisWay ? static_cast<float>(skill->RunSpeedUp) : 0;
}
int KXPlayerInfo::BasesAhead(bool evenBackwards) const {  // 0 to 2 bases beyond the one he holds
    if (!FirstSkill(RunningAcceleration) || MatchNow::Defends(*this) || !MatchNow::IsStep(eGameStep::HitsPlay))
        return 0;
    const KXActionHitter* runner = GetRunner();
    if (!runner || (!evenBackwards && (!runner->IsFrontRun() || !runner->IsStateToMoving()))) return 0;
    return Clamp(static_cast<int>(runner->m_eBaseOfSafe()) - static_cast<int>(runner->m_eBaseOfMainSafe()), 0, 2);
}
float KXPlayerInfo::GetRunningAcceleration(bool evenBackwards) const {
    int bases = BasesAhead(evenBackwards);
    return bases > 0 ? static_cast<float>(bases) * Percent(GetSkillData()->Special(1)) : 0;
}
void KXPlayerInfo::CheckSkillRun() {
    const SkillData* skill = GetSkillData();
    KXActionHitter* runner = skill ? GetRunner() : nullptr;
    if (!runner) return;
    bool isRunning = runner->IsState(static_cast<int>(eStateToRunner::Run_SkillNoraml));
    if (isRunning && skill->Condition == RunningTo1B && MatchNow::IsStep(eGameStep::HitsPlay) &&
        GetRunningTo1B(false) == 0) {
        runner->ChangeToState(static_cast<int>(eStateToRunner::Run_Normal), 0.2f);
        Single::Effect()->StopCommonEffect(skill->Effect);
    }
    // Whether the faster run has begun is kept here: effects can be switched off.
    const int before = std::exchange(m_iSkillRun, BasesAhead(false));
    if (before == m_iSkillRun || m_iSkillRun == 0) return;
    bool isFirst = m_iSkillRun == 1;
    eCommonEffect effect = isFirst ? eCommonEffect::FX_Skill_Corwin_01 : eCommonEffect::FX_Skill_Corwin_02;
    Single::Effect()->StopCommonEffect(eCommonEffect::FX_Skill_Corwin_01);
    Single::Effect()->StopCommonEffect(eCommonEffect::FX_Skill_Corwin_02);
    Single::Effect()->PlayEffectCommon(effect, runner->Body());
    runner->ResetSpeed();
    runner->ChangeToState(
        static_cast<int>(isFirst ? eStateToRunner::Runner_Skill_Corwin_01 : eStateToRunner::Runner_Skill_Corwin_02),
        0.2f);
}

// ---- fielding

float KXPlayerInfo::GetRunSpeedByChasingBallSkill() const { return Percent(GetValue(RunSpeedByChasingBall, 1)); }
bool KXPlayerInfo::IsSuperCatch() const { return FirstSkill(SuperCatch) && MatchNow::IsStep(eGameStep::HitsPlay); }
bool KXPlayerInfo::IsDiveRoll() const { return FirstSkill(DiveRoll) != nullptr; }
float KXPlayerInfo::GetFastStanding() const {
    const SkillData* skill = GetSkillCondition(FastStanding);
    return skill ? Percent(skill->Special(1)) : 1;
}
float KXPlayerInfo::GetHighJumpCatchSkill() const {
    const SkillData* skill = LastSkill(HighJumpCatch);
    return skill ? Percent(skill->Special(1)) : 1;
}
float KXPlayerInfo::GetHighJumpCatchThrow() const {
    const SkillData* skill = LastSkill(JumpCatchThrow);
    return skill ? 1 + Percent(skill->Special(1)) : 1;
}
int KXPlayerInfo::GetDefenseDelayBySkill(int delay) const {
    const SkillData* skill = GetSkillCondition(JumpCatchThrow);
    return skill ? skill->Special(5) : delay;
}
bool KXPlayerInfo::IsDashCatch(eDirection3D catchXZ, int boundCount) const {
    if (!FirstSkill(DashCatch) || (catchXZ != eDirection3D::ForeHand && catchXZ != eDirection3D::BackHand))
        return false;
    return (boundCount <= 15 && MatchNow::IsStep(eGameStep::HitsPlay)) ||
           (boundCount < 2 && MatchNow::IsStep(eGameStep::FoulPlay));
}
float KXPlayerInfo::GetBoundByBuntSkill(bool showsEffect) const {
    const SkillData* skill = LastSkill(BoundByBunt);
    float share = skill ? Percent(skill->Special(1)) : 0;
    if (share > 0 && showsEffect) ShowFielderEffect(eEffectActive::Activate_Bunt);
    return share;
}
float KXPlayerInfo::GetActionRunSpeedByDefenseAniFast() const {
    for (const SkillData* skill : GetSkills()) {
        if (skill && skill->Condition == DefenseSlow) return Percent(skill->Special(4));
        if (skill && skill->Condition == DefenseAniFast) return Percent(skill->Special(2));
    }
    return IsOnCondition(TieStatThrowRunspeedUp) ? Percent(GetSkillData()->Special(2)) : 0;
}
float KXPlayerInfo::GetDefenseAnimationSpeed() const {
    for (const SkillData* skill : GetSkills()) {
        if (skill && (skill->Condition == DefenseAniFast || skill->Condition == AcrobaticCatch))
            return Percent(skill->Special(1));
        if (skill && skill->Condition == DefenseSlow) return Percent(skill->Special(3)) - 1;
    }
    return 0;
}
void KXPlayerInfo::ShowFielderEffect(eEffectActive trigger) const {
    KXActor* actor = MatchNow::Engine() ? MatchNow::Engine()->GetActorToDefender(PlayerSeq, true) : nullptr;
    if (actor && actor->Action) actor->Action->CheckSkillEffect(trigger);
}

// ---- throwing

float KXPlayerInfo::GetThrowErrorMinus() const { return 1 - Percent(GetValue(ThrowErrorMinus, 1)); }
float KXPlayerInfo::GetThrowErrorPlus() const { return 1 + SumOfSpecial(ErrorPlus, 1) * 0.01f; }
float KXPlayerInfo::GetAccuracyThrow() const { return 1 - Percent(GetValue(AccuracyThrow, 1)); }
float KXPlayerInfo::GetTeamThrowUp() const { return SumOfSpecial(TeamThrowUp, 1); }
bool KXPlayerInfo::CaughtFirst() const {
    return MatchNow::State() && MatchNow::State()->IsCatchBallToFirster(eDefensePos);
}
bool KXPlayerInfo::IsUniqueThrowMotion() const { return FirstSkill(UniqueThrowMotion) && !CaughtFirst(); }
bool KXPlayerInfo::IsThrowSpeedMotion(bool checkSkillValue) const {
    const SkillData* skill = FirstSkill(ThrowSpeed);
    return skill && CaughtFirst() && (!checkSkillValue || SkillRecordInfo.nSkillStateValue == skill->SkillID);
}
bool KXPlayerInfo::IsFlyoutThrowUp() const {
    return IsOnCondition(FlyoutThrowUp) && CaughtFirst() && Single::Judge() && Single::Judge()->m_bIsFlyOut;
}
bool KXPlayerInfo::GetThrowAccuracySkill(bool showsEffect) const {
    if (showsEffect) ShowFielderEffect(eEffectActive::Activate_Throw);
    return CheckSkillCondition(ThrowAccuracy);
}

// ---- second baseman and shortstop

KXAction* KXPlayerInfo::GetKeyStoneCombi() const {
    eDefensePosition partnerPosition = eDefensePos == eDefensePosition::BASE2       ? eDefensePosition::SHORTSTOP
                                       : eDefensePos == eDefensePosition::SHORTSTOP ? eDefensePosition::BASE2
                                                                                    : eDefensePosition::NONE;
    KXTeam* team = partnerPosition == eDefensePosition::NONE ? nullptr : MatchNow::TeamOf(*this);
    return team ? team->GetActionToDefender(partnerPosition) : nullptr;
}
const KXPlayerInfo* KXPlayerInfo::GetKeyStonePartner() const {
    KXAction* partner = GetKeyStoneCombi();
    return partner ? partner->Info() : nullptr;
}
bool KXPlayerInfo::HaveKeystoneBuffSS2BStatUp() const {
    const KXPlayerInfo* partner = GetKeyStonePartner();
    return IsOnCondition(SS2BStatUp) || (partner && partner->IsOnCondition(SS2BStatUp));
}
float KXPlayerInfo::GetErrorReductionBySS2BStatUp() const {
    const KXPlayerInfo* partner = GetKeyStonePartner();
    return Percent(GetValue(SS2BStatUp, 4) + (partner ? partner->GetValue(SS2BStatUp, 4) : 0));
}
int KXPlayerInfo::GetKeyStoneBuffThrow() const {
    const KXPlayerInfo* partner = GetKeyStonePartner();
    return partner ? partner->GetKeyStonBufStatThrow() : 0;
}
int KXPlayerInfo::GetKeyStoneBuffDefend() const {
    const KXPlayerInfo* partner = GetKeyStonePartner();
    return partner ? partner->GetKeyStonBufStatDefend() : 0;
}

// ---- the run after a jumping catch: faster for its first ticks

bool KXPlayerInfo::CheckGetJumpCatchThrowActivate(int frame) const {
    const SkillData* skill = FirstSkill(JumpCatchThrow);
    return skill && SkillRecordInfo.GetSkillRecord(eSkillRecord::Zef_SpeedUP) > 0 && frame <= skill->Special(2);
}
float KXPlayerInfo::GetJumpCatchThrowRunSpeed(int frame, bool isJump) const {
    const SkillData* skill = FirstSkill(JumpCatchThrow);
    if (frame <= 0 || !skill || SkillRecordInfo.GetSkillRecord(eSkillRecord::Zef_SpeedUP) <= 0) return 0;
    return Percent(skill->Special(1)) * (isJump ? 0.95f : 1);
}
float KXPlayerInfo::GetJumpCatchThrowRunSpeedRatio(const SkillData* skill, int frame) const {
    if (!skill || frame <= 0 || skill->Condition != JumpCatchThrow ||
        SkillRecordInfo.GetSkillRecord(eSkillRecord::Zef_SpeedUP) <= 0)
        return 1;
    int fastFrames = std::min(frame, skill->Special(2));
    return ((1 + Percent(skill->Special(1))) * static_cast<float>(fastFrames) +
            static_cast<float>(frame - fastFrames)) /
           static_cast<float>(frame);
}

// ---- not called by the game itself

int KXPlayerInfo::GetPitchSuggestProbability() const {
    const SkillData* skill = LastSkill(PitchSuggest);
    return skill ? skill->Special(2) : 0;
}
