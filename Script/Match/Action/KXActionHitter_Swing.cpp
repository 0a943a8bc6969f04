// Swing ready, swings, takes, and the step out of the box.
#include "Script/Match/Action/KXActionHitter.h"

#include "Script/Data/Model/HardValueTable.h"
#include "Script/Framework/Ids/eCommonEffect.h"
#include "Script/Framework/Ids/eSoundID.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Action/KXPlayerModel.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXFrameReplayKXT.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/KXUtil_Field.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Presentation/EffectManagerKXT.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"

using enum eStateToHitter;

namespace {
constexpr float TakeFade = 0.2f;

// The place of a state among the nine of its kind. They stand inside, middle, outside, each centre, high, low; a batter
// on the right side has the left column inside.
int CellOf(eDirectionNine eDirection, bool bRightHand) {
    static constexpr int Rows[] = {1, 0, 2};
    const int iKey = eDirection == eDirectionNine::None ? 8 : static_cast<int>(eDirection) - 1;
    return (bRightHand ? iKey % 3 : 2 - iKey % 3) * 3 + Rows[iKey / 3];
}
eStateToHitter StateAt(eStateToHitter eFirst, int iOffset) {
    return static_cast<eStateToHitter>(static_cast<int>(eFirst) + iOffset);
}
}  // namespace

// ---- ready

void KXActionHitter::SetAnimToSwingReady(float fFadeValue) {
    if (CheckExceptionToSwingReady()) ReadyToSwing(fFadeValue);
}
void KXActionHitter::ReadyToSwing(float fFadeValue) {
    TimeScale = 1.3f;
    ChangeToState(GetStateToSwingReady(), fFadeValue);
}
bool KXActionHitter::CheckExceptionToSwingReady() const {
    return !IsDoSwing() && !IsStateToBuntReady() && !IsStateToBunt() && !IsStateToSwingReady() &&
           !IsStateToBuntCancel();
}
eStateToHitter KXActionHitter::GetStateToSwingReady() const {
    const KXActionPitcher* pPitcher = Single::Engine()->GetActionToPitcher();
    const bool bFastBall = pPitcher && Info()->CheckSkillCondition(eSkillCondition::FastballBuff) &&
                           KXHardKXT::IsFastBall(pPitcher->m_pPitchInfo.m_ePitchType);
    return bFastBall ? Skill_SwingReady : SwingReady_N;
}
void KXActionHitter::OnEnterToSwingReady(int, int) { m_pHitterInfo.m_bIsDoSwing = false; }
void KXActionHitter::OnEnterToSwingReady_Skill(int, int) {
    m_pHitterInfo.m_bIsDoSwing = false;
    Single::Sound()->PlayOneShotSoundReferee(eSoundID::Soundeffect_ashby_skill);
}
void KXActionHitter::OnEndAnimToSwingReady(int, int) { m_pHitterInfo.m_bIsPower = Single::GameState()->IsPowerOn(); }

void KXActionHitter::SetAnimToSwingStart() {
    if (!IsStateToSwingReady()) return;
    m_pHitterInfo.m_bIsPower = Single::GameState()->IsPowerOn();
    ChangeToState(SwingStart, 0.3f);
}
void KXActionHitter::OnEnterToSwingStart(int, int) { HoldCharge(); }

// ---- a swing that only shows

void KXActionHitter::SetAnimToRapidSwing(eDirectionNine eDirection) {
    TimeScale = Single::Hard()->fSwingTic;
    ChangeToState(GetStateToRapidSwing(eDirection), 0);
    ResetLooks();  // also if he still shows the last one
}
eStateToHitter KXActionHitter::GetStateToRapidSwing(eDirectionNine eDirection) const {
    if (KXHardKXT::IsSinglePvPMode() && !Single::GameState()->m_bIsUserAttacker)
        return StateAt(RapidSwingInCenter, KXUtil::RandomRange(0, 8));
    return StateAt(RapidSwingInCenter, CellOf(eDirection, IsRightHand()));
}
void KXActionHitter::OnEnterToRapidSwing(int, int) {
    ShowRapidSwing();
    PlaySoundToSwing();
}
void KXActionHitter::OnEndAnimToRapidSwing(int iStateID, int) {
    if (!IsArrivedAtCatcher()) {
        SetAnimToSwingReady(GetInterpolation(iStateID));
    } else if (Single::Judge()->m_bIsStrikeOut) {
        ChangeToState(LookingOther_Out, TakeFade);
    } else {
        SetAnimToHitterIdle(TakeFade);
    }
}

// ---- the swing

bool KXActionHitter::CheckExceptionToSwing(const HitInfo* pHitInfo) const {
    if (IsStateToLooking()) return false;
    if (!pHitInfo) return KXUtil::ErrorReturn(false, "코드체크필수!! 스윙명령이 왔는데 타격정보가 없습니다!!");
    if (!pHitInfo->m_pSwingInfo)
        return KXUtil::ErrorReturn(false, "코드체크필수!! 스윙명령이 왔는데 스윙정보가 없습니다!!");
    return true;
}

void KXActionHitter::SetAnimToSwing(const std::shared_ptr<HitInfo>& pHitInfo) {
    if (!CheckExceptionToSwing(pHitInfo.get())) return;
    const eDecisionToHit eDecision = pHitInfo->m_eDecision;
    if (eDecision == eDecisionToHit::HomeRun || eDecision == eDecisionToHit::NodoubtHomeRun) {
        const bool bRecords = Single::FrameReplay()->IsRecord();
        KXUtil::LogWarning("IsRecord : {0}", bRecords);
        if (!bRecords) Single::FrameReplay()->StartRecord(3);
    }
    m_pHitInfo = pHitInfo;
    m_pHitterInfo.m_bIsDoSwing = true;
    m_pHitterInfo.m_bIsPower = pHitInfo->m_pSwingInfo->m_bIsPower;
    m_pHitterInfo.m_bIsDoHit = eDecision != eDecisionToHit::None;
    Single::Judge()->SetHitterSwing(Info()->eOrderID, m_pHitterInfo.m_bIsDoHit, false);
    ShowSwing();
    PlaySoundToSwing();

    const eStateToHitter eSwing = GetStateToSwing(eDecision, pHitInfo->m_eDirSwing);
    pHitInfo->m_iStateToSwing = static_cast<int>(eSwing);
    TimeScale = Single::Hard()->fSwingTic;
    ChangeToState(eSwing, 0);
    ResetLooks();
    SetHotZoneSwing();
}

eStateToHitter KXActionHitter::GetStateToSwing(eDecisionToHit eDecision, eDirectionNine eDirToSwing) const {
    switch (eDecision) {
    case eDecisionToHit::None: return GetStateToAirSwing(eDirToSwing);
    case eDecisionToHit::HomeRun:
    case eDecisionToHit::NodoubtHomeRun: return GetStateToHomrunSwing(eDirToSwing);
    default: return GetStateToGeneralSwing(eDirToSwing);
    }
}
eStateToHitter KXActionHitter::GetStateToAirSwing(eDirectionNine eDirToSwing) const {
    constexpr int SecondSet = 18;
    int iOffset = 2 * CellOf(eDirToSwing, IsRightHand());
    if (KXUtil::RandomTrue(0.5f)) iOffset += SecondSet;
    if (Single::GameState()->m_iStrikeCount > 1) ++iOffset;  // struck out
    return StateAt(SwingAirInCenter, iOffset);
}
eStateToHitter KXActionHitter::GetStateToHomrunSwing(eDirectionNine eDirToSwing) const {
    return StateAt(HomerunInCenter, CellOf(eDirToSwing, IsRightHand()));
}
eStateToHitter KXActionHitter::GetStateToGeneralSwing(eDirectionNine eDirToSwing) const {
    const HitData* pData = m_pHitInfo ? m_pHitInfo->m_pHitData.get() : nullptr;
    return StateAt(pData && pData->m_fUpSwing >= 25 ? UpperSwingInCenter : SwingInCenter,
                   CellOf(eDirToSwing, IsRightHand()));
}

void KXActionHitter::PlaySoundToSwing() { PlaySound(eSoundID::SoundEffect_Bat_Swing_Normal); }
void KXActionHitter::SetHotZoneSwing() {
    if (TeamData* pTeam = Info()->m_pTeamInfo) pTeam->SetHotZoneSwing(true);
}

void KXActionHitter::OnEnterSwing(int, int) {
    StopChargeEffects();
    ShowJustTiming();
}
void KXActionHitter::OnFrameUpdateToSwing(int, int iFrame) {
    if (iFrame == 0 && KXHardKXT::IsRealPvPMode() && !Single::GameState()->m_bIsUserAttacker) return;
    if (iFrame == ToInt(RoundEven(KXHardKXT::ContactTics / Single::Hard()->fSwingTic))) HitTheBall();
}
void KXActionHitter::HitTheBall() {
    KXBall* pBall = Single::Judge()->GetCurrentBall();
    if (!pBall || !m_pHitInfo || !m_pHitInfo->m_pSimulInfo) return;
    pBall->SetHitToNoSimul(m_pHitInfo, *m_pHitInfo->m_pSimulInfo);
    if (m_pHitInfo->m_pHitData && m_pHitInfo->m_pHitData->m_bBatBroken) BrokenBat();
    ShowContact();
}
void KXActionHitter::BrokenBat() {
    if (Model()) Model()->ToggleToParts(ePlayerMesh::Bat, false);
    PlayEffect(eCommonEffect::FX_Skill_Balthus_02_1);
    Single::Effect()->PlayEffectCommon(
        IsRightHand() ? eCommonEffect::FX_Skill_Balthus_02 : eCommonEffect::FX_Skill_Balthus_L_02, Vec3{}, Quat{});
}
void KXActionHitter::OnExitSwing(int, int) { TimeScale = 1; }
void KXActionHitter::OnEndToSwingAir(int iStateID, int) { SetAnimToHitterIdle(GetInterpolation(iStateID)); }

void KXActionHitter::OnEnterAniOut(int, int) { TimeScale = 1; }
void KXActionHitter::OnFrameUpdateToAirOutSwing(int, int iFrame) {
    const int iCry = KXTimerKXT::GetRevisionAbility(static_cast<float>(Single::HardValue()->i_HT_SwingStartFrame));
    if (iFrame == iCry) SetFace(eFaceExpression::Cry);
}
void KXActionHitter::OnChangeAimToOutSwing(int, int) { SetFace(eFaceExpression::Normal); }

void KXActionHitter::SetStopToSwingHits() {
    if (!m_pHitInfo || m_pHitInfo->m_iStateToSwing == -1) return;
    const int iFrame =
        KXTimerKXT::GetRevisionAbility(static_cast<float>(Single::HardValue()->i_HT_SwingStartFrame + 2));
    SetPlayToSample(m_pHitInfo->m_iStateToSwing, Single::Timer()->GetSecToAnimFrame(iFrame));
}

// ---- takes

void KXActionHitter::SetAnimToNoSwing() {
    if (!IsStateToIdle() && !IsStateToSwingReady() && !IsStateToSwingStart()) {
        // He takes it as well while he still shows a bunt or a practice swing: these end at another moment on each
        // client. Only who swings after the catch has not taken it.
        if (!Single::Judge()->m_bIsSwing) Info()->SkillRecordInfo.AddContinuousLookAt();
        return;
    }
    const KXBall* pBall = Single::Judge()->GetCurrentBall();
    ChangeToState(GetStateToLooking(pBall ? pBall->GetArrivePosToPitch() : Vec3{}), TakeFade);
}
eStateToHitter KXActionHitter::GetStateToLooking(Vec3 vPos) const {
    const eDirectionNine eZone =
        KXUtil::GetDirectionNineToPos(Single::StrikeZone()->GetRectToLimitToHitter(), {vPos.x, vPos.y});
    const bool bLeft = eZone == eDirectionNine::Bottom_Left || eZone == eDirectionNine::Middle_Left;
    const bool bRight = eZone == eDirectionNine::Bottom_Right || eZone == eDirectionNine::Middle_Right;
    return (IsRightHand() && bLeft) || (IsLeftHand() && bRight) ? LookingInside : LookingOther;
}
void KXActionHitter::OnEnterAniToNoSwing(int, int) {
    HoldCharge();
    if (!Single::GameStep()->IsCurrentStep(eGameStep::CheckPlay) && !IsDoSwing())
        Info()->SkillRecordInfo.AddContinuousLookAt();
}
void KXActionHitter::OnEndAnimToNoSwing(int, int) { SetAnimToHitterIdle(TakeFade); }
void KXActionHitter::OnEndToNoSwing(int, int) {
    if (IsReleaseHitterReady()) SkillRecord(eSkillRecord::Ike_Charged, 0);
}

void KXActionHitter::SetAnimToNoSwingOut() {
    if (IsStateToIdle() || IsStateToSwingReady() || IsStateToSwingStart() || IsStateToLooking())
        ChangeToState(LookingOther_Out, TakeFade);
}
void KXActionHitter::OnEnterToNoSwingOut(int, int) { SetFace(eFaceExpression::Angry); }
void KXActionHitter::OnEndAnimToNoSwingOut(int, int) {
    SetFace(eFaceExpression::Normal);
    ToggleActor(eActorType::Hitter, false);
}

void KXActionHitter::SetAnimToSideHitArea() { ChangeToState(SideHitArea, 0.3f); }
void KXActionHitter::OnEnterToSideHitArea(int, int) {
    if (IsStateToSwingStart()) Info()->SkillRecordInfo.AddContinuousLookAt();
}
void KXActionHitter::OnEndAnimToSideHitArea(int, int) { ChangeToState(SideHitAreaIdle, 0); }
