// Swing ready, swings, takes, and the step out of the box.
#include "Script/Match/Action/KXActionHitter.h"

#include "Script/Data/Rules/HardValueTable.h"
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
int CellOf(eDirectionNine direction, bool isRightHanded) {
    static constexpr int Rows[] = {1, 0, 2};
    const int key = direction == eDirectionNine::None ? 8 : static_cast<int>(direction) - 1;
    return (isRightHanded ? key % 3 : 2 - key % 3) * 3 + Rows[key / 3];
}
eStateToHitter StateAt(eStateToHitter first, int offset) {
    return static_cast<eStateToHitter>(static_cast<int>(first) + offset);
}
}  // namespace

// ---- ready

void KXActionHitter::SetAnimToSwingReady(float fadeValue) {
    if (CheckExceptionToSwingReady()) ReadyToSwing(fadeValue);
}
void KXActionHitter::ReadyToSwing(float fadeValue) {
    TimeScale = 1.3f;
    ChangeToState(GetStateToSwingReady(), fadeValue);
}
bool KXActionHitter::CheckExceptionToSwingReady() const {
    return !IsDoSwing() && !IsStateToBuntReady() && !IsStateToBunt() && !IsStateToSwingReady() &&
           !IsStateToBuntCancel();
}
eStateToHitter KXActionHitter::GetStateToSwingReady() const {
    const KXActionPitcher* pitcher = Single::Engine()->GetActionToPitcher();
    const bool seesFastBall = pitcher && Info()->CheckSkillCondition(eSkillCondition::FastballBuff) &&
                              KXHardKXT::IsFastBall(pitcher->m_pPitchInfo.m_ePitchType);
    return seesFastBall ? Skill_SwingReady : SwingReady_N;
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

void KXActionHitter::SetAnimToRapidSwing(eDirectionNine direction) {
    TimeScale = Single::Hard()->fSwingTic;
    ChangeToState(GetStateToRapidSwing(direction), 0);
    ResetLooks();  // also if he still shows the last one
}
eStateToHitter KXActionHitter::GetStateToRapidSwing(eDirectionNine direction) const {
    if (KXHardKXT::IsSinglePvPMode() && !Single::GameState()->m_bIsUserAttacker)
        return StateAt(RapidSwingInCenter, KXUtil::RandomRange(0, 8));
    return StateAt(RapidSwingInCenter, CellOf(direction, IsRightHand()));
}
void KXActionHitter::OnEnterToRapidSwing(int, int) {
    ShowRapidSwing();
    PlaySoundToSwing();
}
void KXActionHitter::OnEndAnimToRapidSwing(int stateID, int) {
    if (!IsArrivedAtCatcher()) {
        SetAnimToSwingReady(GetInterpolation(stateID));
    } else if (Single::Judge()->m_bIsStrikeOut) {
        ChangeToState(LookingOther_Out, TakeFade);
    } else {
        SetAnimToHitterIdle(TakeFade);
    }
}

// ---- the swing

bool KXActionHitter::CheckExceptionToSwing(const HitInfo* hitInfo) const {
    if (IsStateToLooking()) return false;
    if (!hitInfo) return KXUtil::ErrorReturn(false, "코드체크필수!! 스윙명령이 왔는데 타격정보가 없습니다!!");
    if (!hitInfo->m_pSwingInfo)
        return KXUtil::ErrorReturn(false, "코드체크필수!! 스윙명령이 왔는데 스윙정보가 없습니다!!");
    return true;
}

void KXActionHitter::SetAnimToSwing(const std::shared_ptr<HitInfo>& hitInfo) {
    if (!CheckExceptionToSwing(hitInfo.get())) return;
    const eDecisionToHit decision = hitInfo->m_eDecision;
    if (decision == eDecisionToHit::HomeRun || decision == eDecisionToHit::NodoubtHomeRun) {
        const bool isRecording = Single::FrameReplay()->IsRecord();
        KXUtil::LogWarning("IsRecord : {0}", isRecording);
        if (!isRecording) Single::FrameReplay()->StartRecord(3);
    }
    m_pHitInfo = hitInfo;
    m_pHitterInfo.m_bIsDoSwing = true;
    m_pHitterInfo.m_bIsPower = hitInfo->m_pSwingInfo->m_bIsPower;
    m_pHitterInfo.m_bIsDoHit = decision != eDecisionToHit::None;
    Single::Judge()->SetHitterSwing(Info()->eOrderID, m_pHitterInfo.m_bIsDoHit, false);
    ShowSwing();
    PlaySoundToSwing();

    const eStateToHitter swingState = GetStateToSwing(decision, hitInfo->m_eDirSwing);
    hitInfo->m_iStateToSwing = static_cast<int>(swingState);
    TimeScale = Single::Hard()->fSwingTic;
    ChangeToState(swingState, 0);
    ResetLooks();
    SetHotZoneSwing();
}

eStateToHitter KXActionHitter::GetStateToSwing(eDecisionToHit decision, eDirectionNine directionToSwing) const {
    switch (decision) {
    case eDecisionToHit::None: return GetStateToAirSwing(directionToSwing);
    case eDecisionToHit::HomeRun:
    case eDecisionToHit::NodoubtHomeRun: return GetStateToHomrunSwing(directionToSwing);
    default: return GetStateToGeneralSwing(directionToSwing);
    }
}
eStateToHitter KXActionHitter::GetStateToAirSwing(eDirectionNine directionToSwing) const {
    constexpr int SecondSet = 18;
    int offset = 2 * CellOf(directionToSwing, IsRightHand());
    if (KXUtil::RandomTrue(0.5f)) offset += SecondSet;
    if (Single::GameState()->m_iStrikeCount > 1) ++offset;  // struck out
    return StateAt(SwingAirInCenter, offset);
}
eStateToHitter KXActionHitter::GetStateToHomrunSwing(eDirectionNine directionToSwing) const {
    return StateAt(HomerunInCenter, CellOf(directionToSwing, IsRightHand()));
}
eStateToHitter KXActionHitter::GetStateToGeneralSwing(eDirectionNine directionToSwing) const {
    const HitData* hitData = m_pHitInfo ? m_pHitInfo->m_pHitData.get() : nullptr;
    return StateAt(hitData && hitData->m_fUpSwing >= 25 ? UpperSwingInCenter : SwingInCenter,
                   CellOf(directionToSwing, IsRightHand()));
}

void KXActionHitter::PlaySoundToSwing() { PlaySound(eSoundID::SoundEffect_Bat_Swing_Normal); }
void KXActionHitter::SetHotZoneSwing() {
    if (TeamData* team = Info()->m_pTeamInfo) team->SetHotZoneSwing(true);
}

void KXActionHitter::OnEnterSwing(int, int) {
    StopChargeEffects();
    ShowJustTiming();
}
void KXActionHitter::OnFrameUpdateToSwing(int, int frame) {
    if (frame == 0 && KXHardKXT::IsRealPvPMode() && !Single::GameState()->m_bIsUserAttacker) return;
    if (frame == ToInt(RoundEven(KXHardKXT::ContactTics / Single::Hard()->fSwingTic))) HitTheBall();
}
void KXActionHitter::HitTheBall() {
    KXBall* ball = Single::Judge()->GetCurrentBall();
    if (!ball || !m_pHitInfo || !m_pHitInfo->m_pSimulInfo) return;
    ball->SetHitToNoSimul(m_pHitInfo, *m_pHitInfo->m_pSimulInfo);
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
void KXActionHitter::OnEndToSwingAir(int stateID, int) { SetAnimToHitterIdle(GetInterpolation(stateID)); }

void KXActionHitter::OnEnterAniOut(int, int) { TimeScale = 1; }
void KXActionHitter::OnFrameUpdateToAirOutSwing(int, int frame) {
    const int cryFrame = KXTimerKXT::GetRevisionAbility(static_cast<float>(Single::HardValue()->i_HT_SwingStartFrame));
    if (frame == cryFrame) SetFace(eFaceExpression::Cry);
}
void KXActionHitter::OnChangeAimToOutSwing(int, int) { SetFace(eFaceExpression::Normal); }

void KXActionHitter::SetStopToSwingHits() {
    if (!m_pHitInfo || m_pHitInfo->m_iStateToSwing == -1) return;
    const int frame = KXTimerKXT::GetRevisionAbility(static_cast<float>(Single::HardValue()->i_HT_SwingStartFrame + 2));
    SetPlayToSample(m_pHitInfo->m_iStateToSwing, Single::Timer()->GetSecToAnimFrame(frame));
}

// ---- takes

void KXActionHitter::SetAnimToNoSwing() {
    if (!IsStateToIdle() && !IsStateToSwingReady() && !IsStateToSwingStart()) {
        // He takes it as well while he still shows a bunt or a practice swing: these end at another moment on each
        // client. Only who swings after the catch has not taken it.
        if (!Single::Judge()->m_bIsSwing) Info()->SkillRecordInfo.AddContinuousLookAt();
        return;
    }
    const KXBall* ball = Single::Judge()->GetCurrentBall();
    ChangeToState(GetStateToLooking(ball ? ball->GetArrivePosToPitch() : Vec3{}), TakeFade);
}
eStateToHitter KXActionHitter::GetStateToLooking(Vec3 pos) const {
    const eDirectionNine zone =
        KXUtil::GetDirectionNineToPos(Single::StrikeZone()->GetRectToLimitToHitter(), {pos.x, pos.y});
    const bool isLeft = zone == eDirectionNine::Bottom_Left || zone == eDirectionNine::Middle_Left;
    const bool isRight = zone == eDirectionNine::Bottom_Right || zone == eDirectionNine::Middle_Right;
    return (IsRightHand() && isLeft) || (IsLeftHand() && isRight) ? LookingInside : LookingOther;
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
