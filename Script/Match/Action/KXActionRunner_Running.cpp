// A runner on his way: each tick he moves on and lets the checks of his aim decide; turns, and what is seen of a run.
#include "Script/Data/Model/HardValueTable.h"
#include "Script/Framework/Ids/eCommonEffect.h"
#include "Script/Framework/KXCoroutineKXT.h"
#include "Script/Framework/KXMath.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionRunner.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Action/KXPlayerModel.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXPhysicsKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Presentation/EffectManagerKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"

using enum eBASE;
using enum eCommonEffect;

// ---- one tick, by the aim of the run

void KXActionRunner::OnFixedUpdateToRun(int iStateID) {
    Info()->CheckSkillRun();
    switch (m_eAimRun()) {
    case eRunnerAimToRun::AdvanceToNormal: return FixedRunToNormalAdvance(iStateID);
    case eRunnerAimToRun::AdvanceTo2OutNormal: return FixedRunTo2OutNormalAdvance(iStateID);
    case eRunnerAimToRun::AdvanceToSafe: return FixedRunToSafeAdvance(iStateID);
    case eRunnerAimToRun::AdvanceToTagUp: return FixedRunToTagUpAdvance(iStateID);
    case eRunnerAimToRun::AdvanceToFuzz: return FixedRunToFuzzAdvance(iStateID);
    case eRunnerAimToRun::AdvanceToSteal: return FixedRunToStealAdvance(iStateID);
    case eRunnerAimToRun::TurnToNormal: return FixedRunToNormalTurn(iStateID);
    case eRunnerAimToRun::TurnToComback: return FixedRunToCombackTurn(iStateID);
    case eRunnerAimToRun::ActionToDougout: return FixedRunToDougout(iStateID);
    case eRunnerAimToRun::ActionToFoul: return FixedRunToFoul(iStateID);
    case eRunnerAimToRun::RunToStealHitplay: return FixedRunToStealHitplay(iStateID);
    default: return;
    }
}
void KXActionRunner::RunOn() {
    CheckRunToAddAdvance();
    CheckRunToStopAdvance();
    RenewToTargetDest();
}
void KXActionRunner::FixedRunToNormalAdvance(int) {
    MoveToRunner();
    CheckRunPoint();
    if (!CheckRunToStop() && !CheckRunToTurnBackOfMain() && !CheckRunToTurnBackOfSafe(true, true)) RunOn();
}
void KXActionRunner::FixedRunTo2OutNormalAdvance(int) {
    MoveToRunner();
    if (!CheckRunToStop()) RunOn();
}
void KXActionRunner::FixedRunToSafeAdvance(int) {
    MoveToRunner();
    if (!CheckRunToStopBaseOfNoCheckAI() && RenewToTargetDest().bReturnValue) ResetSafeAdvance();
}
void KXActionRunner::FixedRunToTagUpAdvance(int) {
    MoveToRunner();
    if (!CheckRunToStop() && !CheckRunToTurnBackOfSafe(true, true)) RunOn();
}
void KXActionRunner::FixedRunToFuzzAdvance(int) {
    MoveToRunner();
    if (CheckRunToStop() || CheckToAdvanceOfNormal() || CheckRunToTurnBackOfMain()) return;
    CheckRunToTurnBackOfSafe(true, true);
}
void KXActionRunner::FixedRunToStealAdvance(int) {
    MoveToRunner();
    if (!IsStealBase() || Single::Judge()->m_bIsHit) {
        SetAnimStealHitplayToAdvance(m_eBaseOfDest(), eRunnerTypeToRun::Normal, eRunnerTypeToStop::None);
    } else if (!CheckRunToStop()) {
        RenewToTargetDest();
    }
}
void KXActionRunner::FixedRunToCombackTurn(int) {
    MoveToRunner();
    // Who has over-run first walks back, and goes on after all when the ball gets away.
    const bool bWalksInPlay =
        m_eRunType() == eRunnerTypeToRun::Walk && Single::GameStep()->IsCurrentStep(GameSteps::BallInPlay);
    if (bWalksInPlay && CheckIdleToAdvance()) return;
    if (!CheckRunToStopBaseOfNoCheckAI()) RenewToTargetDest();
}
void KXActionRunner::FixedRunToNormalTurn(int) {
    MoveToRunner();
    if (!CheckRunToStop() && !CheckRunToAdvance()) RenewToTargetDest();
}
void KXActionRunner::FixedRunToDougout(int) {
    MoveToRunner();
    CheckRunToStopBaseOfNoCheckAI();
}
void KXActionRunner::FixedRunToFoul(int) {
    MoveToRunner();
    CheckRunToStopPosOfNoCheckAI();
}
void KXActionRunner::FixedRunToStealHitplay(int) {
    MoveToRunner();
    if (CheckRunToStop()) return;
    if (CheckRunToStealHitPlay()) {
        SetAnimToTurn(m_eBaseOfSafe());
        return;
    }
    const bool bNextBaseCheck = KXHardKXT::GetNextBase(m_eBaseOfSafe()) != BASE_HOME;
    if (!CheckRunToTurnBackOfMain() && !CheckRunToTurnBackOfSafe(bNextBaseCheck, true)) RunOn();
}

// ---- moving

bool KXActionRunner::CheckExceptionToRunning() const {
    return !(m_vTarget() == Vec3{}) && !(m_vDirection() == Vec3{}) && m_fSpeed() != 0;
}

void KXActionRunner::MoveToRunner() {
    constexpr float CurveHoming = 2.5f;  // degrees a tick
    constexpr float Near = 10;           // metres: from here on he aims at the target
    if (!CheckExceptionToRunning()) return;
    const Vec3 vTarget = m_vTarget().Flat();
    Vec3 vPos = Actor->GetPosition(true), vDirection = m_vDirection();
    const float fSpeed = m_fSpeed() * fActionSpeedRatio;
    static constexpr StateSet Normal{
        {Run_Normal, Runner_Skill_Lev_Run}, Runner_Skill_Corwin_01, Runner_Skill_Corwin_02, Skill_Mirek_Run};
    if (Normal.Has(m_iStateID)) {
        const float fDist = Distance(vTarget, vPos);
        float fHoming = std::max(1.5f - fDist / 5, 0.0f) + Single::HardValue()->f_RUN_MaxRunHomingAngle;
        if (fDist < Near)
            fHoming = std::max(fHoming, KXPhysicsKXT::GetAngleToPosition(vTarget - vPos, Actor->GetDirection(), true) *
                                            (1 - fDist / Near));
        KXPhysicsKXT::GuidedMissile(vPos, vDirection, vTarget, fHoming, fSpeed);
        Actor->SetRunnerPosition(vPos, m_iBeforeStateID == static_cast<int>(Run_Uturn));
        Actor->SetRunnerRotation(vDirection);
    } else {
        KXPhysicsKXT::GuidedMissile(vPos, vDirection, vTarget, CurveHoming, fSpeed);
        Actor->SetPosition(vPos);
        Actor->SetRotation(vDirection, false);
    }
    m_vDirection(Actor->GetDirection());
}
void KXActionRunner::SlideOn() {
    m_vTarget(GetPosToLineDirection(m_vDirection()));
    MoveToRunner();
}
Vec3 KXActionRunner::GetDirectionToTarget(Vec3 vTarget) const {
    return vTarget == Vec3{} ? m_vDirection() : KXMath::GetDirectionZeroY(Actor->GetPosition(), vTarget);
}
Vec3 KXActionRunner::GetPosToLineDirection(Vec3 vDirection) const { return Actor->GetPosition() + vDirection; }

// ---- where the run ends

void KXActionRunner::CheckRunPoint() {
    constexpr float AtPoint = 0.5f;
    const RunParam& order = m_pRunInfo.m_pRunParam;
    if (order.bAddAdvance && order.eAddDest != BASE_NONE && IsInPoint(m_vTarget(), AtPoint))
        SetAnimToRun(GetRPToAddAdvance(order.eAddDest, true));
}
bool KXActionRunner::CheckRunToStop() {
    return IsDestToBase() ? CheckRunToStopBaseOfNoCheckAI() : CheckRunToStopPosOfNoCheckAI();
}
bool KXActionRunner::CheckRunToStopBaseOfNoCheckAI() { return IsLastDest() && CheckRunToStopPosOfNoCheckAI(); }
bool KXActionRunner::CheckRunToStopPosOfNoCheckAI() {
    using enum eRunnerTypeToStop;
    if (!IsStateToRunning()) return false;
    if (CheckNowStop()) return true;
    eRunnerTypeToStop eStop = GetStopType(m_vTarget());
    const bool bSlides = eStop == SlidingFeet || eStop == SlidingHead || eStop == SlidingHead_Tamberly;
    if (bSlides && Single::GameStep()->IsCurrentStep(eGameStep::FoulPlay)) eStop = Normal;
    if (!CheckToMoveStop(m_vTarget(), m_eRunType(), eStop, 1)) return false;
    SetAnimToStop(m_eRunType(), eStop);
    return true;
}

// ---- the turn: he slides on, slower and slower, while his body turns about

bool KXActionRunner::CheckExceptionToAnimTurn(eBASE eTurnBase) const {
    return !Single::Hard()->DoNotReturn() && !IsStateToTurn() && eTurnBase != m_eBaseOfDest();
}
bool KXActionRunner::SetAnimToTurn(eBASE eTurnBase) {
    if (!CheckExceptionToAnimTurn(eTurnBase)) return false;
    TimeScale = 0.8f;
    m_bIsLineToTurn = true;
    m_vDirection(GetDirectionToTarget(m_vTarget()));
    m_eBaseOfTurn(eTurnBase);
    m_fDecreaseSpeedAtRunning += m_fSpeed() * Single::HardValue()->f_RUN_DecreaseSpeedToTurn;
    ChangeToState(Run_Uturn, 0.15f);
    return true;
}
void KXActionRunner::OnEnterUturnAni(int, int) {
    if (const float fFaster = Info()->GetRunningAcceleration(true); fFaster > 0) TimeScale = 1 - fFaster;
}
void KXActionRunner::OnEnterUturn(int, int) {
    constexpr float NextTurn = 3;  // seconds
    m_bTryTurn = false;
    Actor->ResetMovementXRotate();
    const float fFaster = Info()->GetRunningAcceleration(true);
    if (fFaster > 0) {
        StopEffect(FX_Skill_Corwin_01);
        StopEffect(FX_Skill_Corwin_02);
    }
    m_movementTrun.Reset(1 + fFaster, 0, -180, EaseKind::EaseIn);
    Single::Coroutine()->WaitMatch(Call<&KXActionRunner::TryTrun>(this), NextTurn);
}
void KXActionRunner::OnFixedUpdateToUTurn(int) {
    constexpr float Homing = 2.5f;  // degrees a tick
    m_vTarget(GetPosToLineDirection(m_vDirection()));
    if (!CheckExceptionToRunning()) return;
    m_movementTrun.Update();
    Vec3 vPos = Actor->GetPosition(true), vDirection = m_vDirection();
    KXPhysicsKXT::GuidedMissile(vPos, vDirection, m_vTarget().Flat(), Homing, m_fSpeed());
    Actor->SetPosition(vPos);
    Actor->SetRotation(Quat::Around(Axis::Up, m_movementTrun.GetValue()) * vDirection, false);
    SetDiclineSpeed(Single::HardValue()->f_RUN_DeclineToTurn);
}
void KXActionRunner::OnEndAnimToUTurn(int, int) {
    TimeScale = 1;
    const eBASE eTurn = m_eBaseOfTurn();
    if (eTurn == BASE_NONE) return KXUtil::LogError("턴이 종료되었는데 갈 곳이 없단다!!");
    if (IsFrontRun()) {
        SetAnimToRun(GetRPToTurnning(eTurn));
    } else {
        SetAnimRunToAdvance(eTurn);
    }
    m_eBaseOfTurn(BASE_NONE);
}

// ---- what is seen of a run

void KXActionRunner::PlayEffectAt(eCommonEffect eEffect, const Transform* pBone) const {
    constexpr float Puff = 1;  // seconds
    if (pBone) Single::Effect()->PlayEffectCommon(eEffect, pBone->Position(), Quat{}, {}, Puff);
}
void KXActionRunner::OnChangeAnimToRunNormal(int, int) {
    TimeScale = 1;
    if (Model()) Model()->ToggleToParts(ePlayerMesh::Bat, false);
    if (IsStealBase() && Info()->GetStealingSkillForStealPercent() > 0 &&
        !Single::GameStep()->IsCurrentStep(eGameStep::CheckPlay))
        PlayEffectTogether(FX_Skill_Bertil_01);
}
void KXActionRunner::PlayDustEffect(int iFrame) {
    if (iFrame == 3) PlayEffectAt(Fx_FootDust, RFootBone);
    if (iFrame == 10) PlayEffectAt(Fx_FootDust, LFootBone);
}
void KXActionRunner::OnFrameUpdateToRunOfNormal(int, int iFrame) { PlayDustEffect(iFrame); }
void KXActionRunner::OnFrameUpdateToRunOfWithDust(int, int iFrame) { PlayDustEffect(iFrame); }
void KXActionRunner::OnFrameUpdateToRunOfSpurt(int, int iFrame) {
    if (iFrame == 5) PlayEffectAt(Fx_FootDust, RFootBone);
    if (iFrame == 12) PlayEffectAt(Fx_FootDust, LFootBone);
}
void KXActionRunner::OnEnterAniLevRun(int iStateID, int iFrame) {
    if (!Single::Effect()->IsPlayEffect(FX_Skill_Lev_02)) PlayEffectTogether(FX_Skill_Lev_02);
    OnChangeAnimToRunNormal(iStateID, iFrame);
}
void KXActionRunner::OnExittoLevRun(int, int) { StopEffect(FX_Skill_Lev_02); }
void KXActionRunner::OnChangeAnimToSkillMirekRun(int, int) {
    Actor->SetRotation(
        KXMath::GetDirectionZeroY(Actor->GetPosition(), GetPosToBase(KXHardKXT::GetNextBase(m_eBaseOfDest()))), false);
}
void KXActionRunner::OnChangeAnimToMirekRunNormal(int, int) {
    TimeScale = 1;
    if (Model()) Model()->ToggleToParts(ePlayerMesh::Bat, false);
    Single::Effect()->PlayEffectCommon(FX_Skill_Mirek_02, Actor->GetPosition(), Quat::Look(-m_vDirection()));
    PlayEffect(FX_Skill_Mirek_01);
}
