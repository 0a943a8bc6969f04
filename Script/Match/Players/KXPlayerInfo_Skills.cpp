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
    float fSide = Leftward(dir);
    return fSide < -1 ? 1 : Clamp01((1 - std::min(fSide, 1.0f)) / 2);
}

}  // namespace

// ---- look-ups over the three slots

const SkillData* KXPlayerInfo::LastSkill(eSkillCondition eCondition) const {
    const SkillData* pLast = nullptr;
    for (const SkillData* pSkill : GetSkills())
        if (pSkill && pSkill->Condition == eCondition) pLast = pSkill;
    return pLast;
}
float KXPlayerInfo::SumOfSpecial(eSkillCondition eCondition, int iNumber) const {
    int iTotal = 0;
    for (const SkillData* pSkill : GetSkills())
        if (pSkill && pSkill->Condition == eCondition) iTotal += pSkill->Special(iNumber);
    return static_cast<float>(iTotal);
}
void KXPlayerInfo::ShowSkillEffect(eEffectActive eActive) const {
    KXActor* pActor = MatchNow::Engine() ? MatchNow::Engine()->GetActorToPlayerSeq(PlayerSeq) : nullptr;
    if (pActor && pActor->Action) pActor->Action->CheckSkillEffect(eActive);
}

// ---- batting

int KXPlayerInfo::GetTeamContactBuff() const {
    const SkillData* pSkill = GetSkillCondition(ContactBuff);
    return pSkill && MatchNow::Attacks(*this) ? pSkill->Special(1) : 0;
}
float KXPlayerInfo::GetBallReduceAdventage() const {
    const SkillData* pSkill = GetSkillCondition(ReduceAdventage);
    return pSkill && MatchNow::Attacks(*this) ? Percent(pSkill->Special(1)) : 1;
}
float KXPlayerInfo::GetOnBase2() const {
    const SkillData* pSkill = GetSkillCondition(OnBase2);
    return pSkill && MatchNow::Runners() >= 2 ? 1 + Percent(pSkill->Special(1)) : 1;
}
float KXPlayerInfo::GetFullCountSkill() const {
    const SkillData* pSkill = GetSkillCondition(FullCount);
    return pSkill && MatchNow::State() && MatchNow::State()->IsFullCount() ? 1 + Percent(pSkill->Special(1)) : 1;
}

// The limits always stand in the first skill; the skill itself may stand in any slot.
bool KXPlayerInfo::IsCurveShotSkill(float fy, float power) const {
    const SkillData* pFirst = GetSkillData();
    if (!pFirst || !CheckSkillCondition(CurveShot)) return false;
    return KXMath::Round(power) >= static_cast<float>(pFirst->Special(1)) &&
           KXMath::Round(fy) >= static_cast<float>(pFirst->Special(2));
}
bool KXPlayerInfo::IsLeftCurveShotSkill(float fy, float power) const {
    const SkillData* pFirst = GetSkillData();
    if (!pFirst || !CheckSkillCondition(LeftCurveShot)) return false;
    float fHeight = KXMath::Round(fy);
    return KXMath::Round(power) >= static_cast<float>(pFirst->Special(1)) &&
           fHeight >= static_cast<float>(pFirst->Special(2)) && fHeight <= static_cast<float>(pFirst->Special(3));
}
float KXPlayerInfo::GetCurveValueByLeftCurveShotSkill(Vec3 dir) const {
    const SkillData* pFirst = GetSkillData();
    if (!pFirst || !CheckSkillCondition(LeftCurveShot) || !Single::Judge() || !Single::Judge()->GetCurrentBall())
        return 0;
    return Mix(static_cast<float>(pFirst->Special(4)), static_cast<float>(pFirst->Special(5)), CurveShare(dir));
}
float KXPlayerInfo::GetDirectionRatio(Vec3 dir) { return Clamp(Leftward(dir), -1.0f, 1.0f); }
bool KXPlayerInfo::IsCurvePowerfulPush(float fx) const {
    const SkillData* pFirst = GetSkillData();
    return pFirst && CheckSkillCondition(PushHitBuff) && static_cast<float>(pFirst->Special(3)) <= fx &&
           fx <= static_cast<float>(pFirst->Special(4));
}

// ---- pitching and catching

bool KXPlayerInfo::DrawsSkill(eSkillCondition eCondition) const {
    const SkillData* pSkill = LastSkill(eCondition);
    return KXUtil::RandomTrue(pSkill ? Percent(pSkill->Special(1)) : 0);  // draws without the skill too
}
bool KXPlayerInfo::IsPitchingPrediction() const { return DrawsSkill(PitchingPrediction); }
bool KXPlayerInfo::GetPitchPercentSkill() const { return DrawsSkill(PitchPercent); }
bool KXPlayerInfo::GetPitchingEyeSkill() const { return DrawsSkill(PitchingEye); }
bool KXPlayerInfo::GetStrike2ControlSkill() const {
    return CheckSkillCondition(Strike2Control) && MatchNow::Defends(*this) && MatchNow::State()->m_iStrikeCount == 2;
}
bool KXPlayerInfo::GetGradeKiller() const {
    const KXPlayerInfo* pBatter = FirstSkill(GradeKiller) ? MatchNow::Batter() : nullptr;
    return pBatter && pBatter->eCardGrade() > eCardGrade::Common && MatchNow::Defends(*this);
}
bool KXPlayerInfo::IsPitchSuggest() const {
    return SkillRecordInfo.nSkillStateValue >= 0 && CheckSkillCondition(PitchSuggest);
}
int KXPlayerInfo::GetPitchSuggest() const {
    const SkillData* pSkill = LastSkill(PitchSuggest);
    return pSkill ? pSkill->Velocity : 0;
}
bool KXPlayerInfo::IsAutoCheckSkill() const {
    return SkillRecordInfo.nSkillStateValue >= 0 && CheckSkillCondition(AutoCheck);
}

float KXPlayerInfo::GetStrike2ControlArea() const {
    const SkillData* pFirst = GetSkillData();
    if (!pFirst || !MatchNow::Defends(*this)) return 1;
    if (pFirst->Condition == Strike2ControlArea)
        return MatchNow::State()->m_iStrikeCount == 2 ? 1 - Percent(pFirst->Special(1)) : 1;
    int iRunner = IsOnCondition(ControlUpBallPowerDown) ? RunnerExist() : 0;
    return iRunner >= 1 ? 1 + Percent(pFirst->Special(2 * iRunner - 1)) : 1;
}
int KXPlayerInfo::RunnerExist() {
    const KXGameState* pState = MatchNow::State();
    if (!pState) return 0;
    return pState->IsRunner(eBASE::BASE_3)   ? 3
           : pState->IsRunner(eBASE::BASE_2) ? 2
           : pState->IsRunner(eBASE::BASE_1) ? 1
                                             : 0;
}
float KXPlayerInfo::GetPitcherControlUp() const {
    if (!CheckSkillCondition(PitcherControlUp) || !MatchNow::Defends(*this)) return 0;
    const KXPlayerInfo* pPitcher = MatchNow::Pitcher();
    return pPitcher && pPitcher->CheckSkillCondition(ControlGauge) ? 0 : SumOfSpecial(PitcherControlUp, 1) * 0.01f;
}
float KXPlayerInfo::ControlUpByPitchCount() const {
    const SkillData* pSkill = FirstSkill(eSkillCondition::ControlUpByPitchCount);
    const KXPlayerInfo* pPitcher = pSkill && MatchNow::Defends(*this) ? MatchNow::Pitcher() : nullptr;
    int iPitches = pPitcher ? pPitcher->GetCountToPitch() : 0;
    return iPitches >= 3 && iPitches <= 5 ? Percent(pSkill->Special(iPitches - 2)) : 0;
}

int KXPlayerInfo::GetLevel(bool bBoost) const {
    if (!m_pServerPlayerInfo || !m_pServerPlayerInfo->Data) return KXHardKXT::BaseCradeLv(eCardGrade());
    int iBoost = bBoost ? GetBoostLevel(m_pServerPlayerInfo->Data->player_idn) : 0;
    return iBoost != 0 ? iBoost : m_pServerPlayerInfo->Data->player_level;
}

int KXPlayerInfo::GetBuffDefend() const {
    const KXPlayerInfo* pPitcher = MatchNow::Pitcher();
    return pPitcher ? pPitcher->GetLosingPointSkill() + pPitcher->GetTeamDefendUp() : 0;
}
int KXPlayerInfo::GetLosingPointSkill() const {
    return SkillRecordInfo.bSpinUpByScore ? static_cast<int>(SumOf(DefendUpByScore, &SkillData::DefendUp)) : 0;
}
int KXPlayerInfo::GetTeamDefendUp() const { return static_cast<int>(SumOf(TeamDefendUp, &SkillData::DefendUp)); }
int KXPlayerInfo::GetChangePitcherSkill() const {
    return SkillRecordInfo.bChangePitcher ? static_cast<int>(SumOf(ChangePitcher, &SkillData::DefendUp)) : 0;
}
int KXPlayerInfo::GetBuffVelocity() const {
    const KXPlayerInfo* pCatcher = MatchNow::Catcher();
    return GetChangePitcherSkill() + (pCatcher && pCatcher->IsPitchSuggest() ? pCatcher->GetPitchSuggest() : 0);
}
int KXPlayerInfo::GetBuffSpin() const {
    const KXPlayerInfo* pCatcher = MatchNow::Catcher();
    bool bHelps = pCatcher && pCatcher->SkillRecordInfo.nSkillStateValue >= 0 && pCatcher->IsOnCondition(PitcherSpinUp);
    return GetChangePitcherSkill() + (bHelps ? pCatcher->GetSkillData()->Special(2) : 0);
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

void KXPlayerInfo::EffectAllRunSpeedUp(KXAction* pAction) {
    if (!pAction || !pAction->Info() || !IsOnCondition(AllRunSpeedUp)) return;
    constexpr eCommonEffect Aura = eCommonEffect::FX_Skill_Veda_05;
    Ref<SceneObject>& pShownAt = pAction->Info()->SkillRecordInfo.SkillEffectContainer[AllRunSpeedUp];
    if (pShownAt && pShownAt.Get() == pAction->Body() && Single::Effect()->IsPlayEffect(Aura)) return;
    Single::Effect()->PlayEffectCommon(Aura, pAction->Body());
    pShownAt = pAction->Body();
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
    const SkillData* pSkill = FirstSkill(HeadFirst);
    return pSkill && !MatchNow::Defends(*this) && MatchNow::IsStep(eGameStep::HitsPlay) ? Percent(pSkill->Special(1))
                                                                                        : 0;
}
bool KXPlayerInfo::GetStealingPerfectSkill() const {
    if (!CheckSkillCondition(StealingPerfect)) return false;
    for (eGameStep eStep : {eGameStep::StealPlay, eGameStep::CheckPlay, eGameStep::StartPitch, eGameStep::Pitching})
        if (MatchNow::IsStep(eStep)) return true;
    return false;
}
float KXPlayerInfo::GetStealingSkillForStealPercent() const {
    const SkillData* pSkill = GetSkillCondition(StealUpAfterHit);
    if (!pSkill) return 0;
    if (int iKept = SkillRecordInfo.GetSkillRecord(eSkillRecord::hit_bertil); iKept >= 1)
        return static_cast<float>(iKept);
    return SkillRecordInfo.GetSkillRecord(eSkillRecord::hit) < 1 ? 0 : static_cast<float>(pSkill->Special(1));
}
float KXPlayerInfo::GetStealingSkillHitPower() const {
    const SkillData* pSkill = GetSkillCondition(StealUpAfterHit);
    if (!pSkill) return 0;
    if (int iKept = SkillRecordInfo.GetSkillRecord(eSkillRecord::steal_bertil); iKept >= 1) return Percent(iKept);
    return SkillRecordInfo.GetSkillRecord(eSkillRecord::steal) < 1 ? 0 : Percent(pSkill->Special(2));
}
void KXPlayerInfo::IsBuntRunSpeed() { iBuffSpeed = static_cast<int>(SumOf(BuntRunSpeed, &SkillData::RunSpeedUp)); }

KXActionHitter* KXPlayerInfo::GetRunner() const {
    return MatchNow::Engine() ? MatchNow::Engine()->GetActionToAttacker(eOrderID) : nullptr;
}
float KXPlayerInfo::GetRunningTo1B(bool bHaveSkillCheck) const {
    const SkillData* pSkill = FirstSkill(RunningTo1B);
    if (!pSkill || MatchNow::Defends(*this) || !MatchNow::IsStep(eGameStep::HitsPlay)) return 0;
    const KXActionHitter* pRunner = GetRunner();
    bool bOnHisWay = pRunner && pRunner->m_eBaseOfSafe() == eBASE::BASE_HOME;
    return bHaveSkillCheck || bOnHisWay ? static_cast<float>(pSkill->RunSpeedUp) : 0;
}
int KXPlayerInfo::BasesAhead(bool bUturn) const {  // 0 to 2 bases beyond the one he holds
    if (!FirstSkill(RunningAcceleration) || MatchNow::Defends(*this) || !MatchNow::IsStep(eGameStep::HitsPlay))
        return 0;
    const KXActionHitter* pRunner = GetRunner();
    if (!pRunner || (!bUturn && (!pRunner->IsFrontRun() || !pRunner->IsStateToMoving()))) return 0;
    return Clamp(static_cast<int>(pRunner->m_eBaseOfSafe()) - static_cast<int>(pRunner->m_eBaseOfMainSafe()), 0, 2);
}
float KXPlayerInfo::GetRunningAcceleration(bool bUturn) const {
    int iBases = BasesAhead(bUturn);
    return iBases > 0 ? static_cast<float>(iBases) * Percent(GetSkillData()->Special(1)) : 0;
}
void KXPlayerInfo::CheckSkillRun() {
    const SkillData* pSkill = GetSkillData();
    KXActionHitter* pRunner = pSkill ? GetRunner() : nullptr;
    if (!pRunner) return;
    bool bRuns = pRunner->IsState(static_cast<int>(eStateToRunner::Run_SkillNoraml));
    if (bRuns && pSkill->Condition == RunningTo1B && MatchNow::IsStep(eGameStep::HitsPlay) &&
        GetRunningTo1B(false) == 0) {
        pRunner->ChangeToState(static_cast<int>(eStateToRunner::Run_Normal), 0.2f);
        Single::Effect()->StopCommonEffect(pSkill->Effect);
    }
    // Whether the faster run has begun is kept here: effects can be switched off.
    const int iBefore = std::exchange(m_iSkillRun, BasesAhead(false));
    if (iBefore == m_iSkillRun || m_iSkillRun == 0) return;
    bool bFirst = m_iSkillRun == 1;
    eCommonEffect eEffect = bFirst ? eCommonEffect::FX_Skill_Corwin_01 : eCommonEffect::FX_Skill_Corwin_02;
    Single::Effect()->StopCommonEffect(eCommonEffect::FX_Skill_Corwin_01);
    Single::Effect()->StopCommonEffect(eCommonEffect::FX_Skill_Corwin_02);
    Single::Effect()->PlayEffectCommon(eEffect, pRunner->Body());
    pRunner->ResetSpeed();
    pRunner->ChangeToState(
        static_cast<int>(bFirst ? eStateToRunner::Runner_Skill_Corwin_01 : eStateToRunner::Runner_Skill_Corwin_02),
        0.2f);
}

// ---- fielding

float KXPlayerInfo::GetRunSpeedByChasingBallSkill() const { return Percent(GetValue(RunSpeedByChasingBall, 1)); }
bool KXPlayerInfo::IsSuperCatch() const { return FirstSkill(SuperCatch) && MatchNow::IsStep(eGameStep::HitsPlay); }
bool KXPlayerInfo::IsDiveRoll() const { return FirstSkill(DiveRoll) != nullptr; }
float KXPlayerInfo::GetFastStanding() const {
    const SkillData* pSkill = GetSkillCondition(FastStanding);
    return pSkill ? Percent(pSkill->Special(1)) : 1;
}
float KXPlayerInfo::GetHighJumpCatchSkill() const {
    const SkillData* pSkill = LastSkill(HighJumpCatch);
    return pSkill ? Percent(pSkill->Special(1)) : 1;
}
float KXPlayerInfo::GetHighJumpCatchThrow() const {
    const SkillData* pSkill = LastSkill(JumpCatchThrow);
    return pSkill ? 1 + Percent(pSkill->Special(1)) : 1;
}
int KXPlayerInfo::GetDefenseDelayBySkill(int value_delay) const {
    const SkillData* pSkill = GetSkillCondition(JumpCatchThrow);
    return pSkill ? pSkill->Special(5) : value_delay;
}
bool KXPlayerInfo::IsDashCatch(eDirection3D eCatchXZ, int bound) const {
    if (!FirstSkill(DashCatch) || (eCatchXZ != eDirection3D::ForeHand && eCatchXZ != eDirection3D::BackHand))
        return false;
    return (bound <= 15 && MatchNow::IsStep(eGameStep::HitsPlay)) ||
           (bound < 2 && MatchNow::IsStep(eGameStep::FoulPlay));
}
float KXPlayerInfo::GetBoundByBuntSkill(bool bEffect) const {
    const SkillData* pSkill = LastSkill(BoundByBunt);
    float fShare = pSkill ? Percent(pSkill->Special(1)) : 0;
    if (fShare > 0 && bEffect) ShowFielderEffect(eEffectActive::Activate_Bunt);
    return fShare;
}
float KXPlayerInfo::GetActionRunSpeedByDefenseAniFast() const {
    for (const SkillData* pSkill : GetSkills()) {
        if (pSkill && pSkill->Condition == DefenseSlow) return Percent(pSkill->Special(4));
        if (pSkill && pSkill->Condition == DefenseAniFast) return Percent(pSkill->Special(2));
    }
    return IsOnCondition(TieStatThrowRunspeedUp) ? Percent(GetSkillData()->Special(2)) : 0;
}
float KXPlayerInfo::GetDefenseAnimationSpeed() const {
    for (const SkillData* pSkill : GetSkills()) {
        if (pSkill && (pSkill->Condition == DefenseAniFast || pSkill->Condition == AcrobaticCatch))
            return Percent(pSkill->Special(1));
        if (pSkill && pSkill->Condition == DefenseSlow) return Percent(pSkill->Special(3)) - 1;
    }
    return 0;
}
void KXPlayerInfo::ShowFielderEffect(eEffectActive eActive) const {
    KXActor* pActor = MatchNow::Engine() ? MatchNow::Engine()->GetActorToDefender(PlayerSeq, true) : nullptr;
    if (pActor && pActor->Action) pActor->Action->CheckSkillEffect(eActive);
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
    const SkillData* pSkill = FirstSkill(ThrowSpeed);
    return pSkill && CaughtFirst() && (!checkSkillValue || SkillRecordInfo.nSkillStateValue == pSkill->SkillID);
}
bool KXPlayerInfo::IsFlyoutThrowUp() const {
    return IsOnCondition(FlyoutThrowUp) && CaughtFirst() && Single::Judge() && Single::Judge()->m_bIsFlyOut;
}
bool KXPlayerInfo::GetThrowAccuracySkill(bool bEffect) const {
    if (bEffect) ShowFielderEffect(eEffectActive::Activate_Throw);
    return CheckSkillCondition(ThrowAccuracy);
}

// ---- second baseman and shortstop

KXAction* KXPlayerInfo::GetKeyStoneCombi() const {
    eDefensePosition ePartner = eDefensePos == eDefensePosition::BASE2       ? eDefensePosition::SHORTSTOP
                                : eDefensePos == eDefensePosition::SHORTSTOP ? eDefensePosition::BASE2
                                                                             : eDefensePosition::NONE;
    KXTeam* pTeam = ePartner == eDefensePosition::NONE ? nullptr : MatchNow::TeamOf(*this);
    return pTeam ? pTeam->GetActionToDefender(ePartner) : nullptr;
}
const KXPlayerInfo* KXPlayerInfo::GetKeyStonePartner() const {
    KXAction* pPartner = GetKeyStoneCombi();
    return pPartner ? pPartner->Info() : nullptr;
}
bool KXPlayerInfo::HaveKeystoneBuffSS2BStatUp() const {
    const KXPlayerInfo* pPartner = GetKeyStonePartner();
    return IsOnCondition(SS2BStatUp) || (pPartner && pPartner->IsOnCondition(SS2BStatUp));
}
float KXPlayerInfo::GetErrorReductionBySS2BStatUp() const {
    const KXPlayerInfo* pPartner = GetKeyStonePartner();
    return Percent(GetValue(SS2BStatUp, 4) + (pPartner ? pPartner->GetValue(SS2BStatUp, 4) : 0));
}
int KXPlayerInfo::GetKeyStoneBuffThrow() const {
    const KXPlayerInfo* pPartner = GetKeyStonePartner();
    return pPartner ? pPartner->GetKeyStonBufStatThrow() : 0;
}
int KXPlayerInfo::GetKeyStoneBuffDefend() const {
    const KXPlayerInfo* pPartner = GetKeyStonePartner();
    return pPartner ? pPartner->GetKeyStonBufStatDefend() : 0;
}

// ---- the run after a jumping catch: faster for its first ticks

bool KXPlayerInfo::CheckGetJumpCatchThrowActivate(int frame) const {
    const SkillData* pSkill = FirstSkill(JumpCatchThrow);
    return pSkill && SkillRecordInfo.GetSkillRecord(eSkillRecord::Zef_SpeedUP) > 0 && frame <= pSkill->Special(2);
}
float KXPlayerInfo::GetJumpCatchThrowRunSpeed(int frame, bool jump) const {
    const SkillData* pSkill = FirstSkill(JumpCatchThrow);
    if (frame <= 0 || !pSkill || SkillRecordInfo.GetSkillRecord(eSkillRecord::Zef_SpeedUP) <= 0) return 0;
    return Percent(pSkill->Special(1)) * (jump ? 0.95f : 1);
}
float KXPlayerInfo::GetJumpCatchThrowRunSpeedRatio(const SkillData* pSkill, int frame) const {
    if (!pSkill || frame <= 0 || pSkill->Condition != JumpCatchThrow ||
        SkillRecordInfo.GetSkillRecord(eSkillRecord::Zef_SpeedUP) <= 0)
        return 1;
    int iFast = std::min(frame, pSkill->Special(2));
    return ((1 + Percent(pSkill->Special(1))) * static_cast<float>(iFast) + static_cast<float>(frame - iFast)) /
           static_cast<float>(frame);
}

// ---- not called by the game itself

int KXPlayerInfo::GetPitchSuggestProbability() const {
    const SkillData* pSkill = LastSkill(PitchSuggest);
    return pSkill ? pSkill->Special(2) : 0;
}
