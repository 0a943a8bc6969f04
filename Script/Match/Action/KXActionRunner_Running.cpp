// A runner on his way: each tick he moves on and lets the checks of his aim decide; turns, and what is seen of a run.
#include "Script/Data/Rules/HardValueTable.h"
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

void KXActionRunner::OnFixedUpdateToRun(int stateID) {
    Info()->CheckSkillRun();
    switch (m_eAimRun()) {
    case eRunnerAimToRun::AdvanceToNormal: return FixedRunToNormalAdvance(stateID);
    case eRunnerAimToRun::AdvanceTo2OutNormal: return FixedRunTo2OutNormalAdvance(stateID);
    case eRunnerAimToRun::AdvanceToSafe: return FixedRunToSafeAdvance(stateID);
    case eRunnerAimToRun::AdvanceToTagUp: return FixedRunToTagUpAdvance(stateID);
    case eRunnerAimToRun::AdvanceToFuzz: return FixedRunToFuzzAdvance(stateID);
    case eRunnerAimToRun::AdvanceToSteal: return FixedRunToStealAdvance(stateID);
    case eRunnerAimToRun::TurnToNormal: return FixedRunToNormalTurn(stateID);
    case eRunnerAimToRun::TurnToComback: return FixedRunToCombackTurn(stateID);
    case eRunnerAimToRun::ActionToDougout: return FixedRunToDougout(stateID);
    case eRunnerAimToRun::ActionToFoul: return FixedRunToFoul(stateID);
    case eRunnerAimToRun::RunToStealHitplay: return FixedRunToStealHitplay(stateID);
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
    const bool walksInPlay =
        m_eRunType() == eRunnerTypeToRun::Walk && Single::GameStep()->IsCurrentStep(GameSteps::BallInPlay);
    if (walksInPlay && CheckIdleToAdvance()) return;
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
    const bool checksNextBase = KXHardKXT::GetNextBase(m_eBaseOfSafe()) != BASE_HOME;
    if (!CheckRunToTurnBackOfMain() && !CheckRunToTurnBackOfSafe(checksNextBase, true)) RunOn();
}

// ---- moving

bool KXActionRunner::CheckExceptionToRunning() const {
    return !(m_vTarget() == Vec3{}) && !(m_vDirection() == Vec3{}) && m_fSpeed() != 0;
}

void KXActionRunner::MoveToRunner() {
    constexpr float CurveHoming = 2.5f;  // degrees a tick
    constexpr float Near = 10;           // metres: from here on he aims at the target
    if (!CheckExceptionToRunning()) return;
    const Vec3 target = m_vTarget().Flat();
    Vec3 pos = Actor->GetPosition(true), direction = m_vDirection();
    const float speed = m_fSpeed() * fActionSpeedRatio;
    static constexpr StateSet Normal{
        {Run_Normal, Runner_Skill_Lev_Run}, Runner_Skill_Corwin_01, Runner_Skill_Corwin_02, Skill_Mirek_Run};
    if (Normal.Has(m_iStateID)) {
        const float distance = Distance(target, pos);
        float homing = std::max(1.5f - distance / 5, 0.0f) + Single::HardValue()->f_RUN_MaxRunHomingAngle;
        if (distance < Near)
            homing = std::max(homing, KXPhysicsKXT::GetAngleToPosition(target - pos, Actor->GetDirection(), true) *
                                          (1 - distance / Near));
        KXPhysicsKXT::GuidedMissile(pos, direction, target, homing, speed);
        Actor->SetRunnerPosition(pos, m_iBeforeStateID == static_cast<int>(Run_Uturn));
        Actor->SetRunnerRotation(direction);
    } else {
        KXPhysicsKXT::GuidedMissile(pos, direction, target, CurveHoming, speed);
        Actor->SetPosition(pos);
        Actor->SetRotation(direction, false);
    }
    m_vDirection(Actor->GetDirection());
}
void KXActionRunner::SlideOn() {
    m_vTarget(GetPosToLineDirection(m_vDirection()));
    MoveToRunner();
}
Vec3 KXActionRunner::GetDirectionToTarget(Vec3 target) const {
    return target == Vec3{} ? m_vDirection() : KXMath::GetDirectionZeroY(Actor->GetPosition(), target);
}
Vec3 KXActionRunner::GetPosToLineDirection(Vec3 direction) const { return Actor->GetPosition() + direction; }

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
    eRunnerTypeToStop stop = GetStopType(m_vTarget());
    const bool slides = stop == SlidingFeet || stop == SlidingHead || stop == SlidingHead_Tamberly;
    if (slides && Single::GameStep()->IsCurrentStep(eGameStep::FoulPlay)) stop = Normal;
    if (!CheckToMoveStop(m_vTarget(), m_eRunType(), stop, 1)) return false;
    SetAnimToStop(m_eRunType(), stop);
    return true;
}

// ---- the turn: he slides on, slower and slower, while his body turns about

bool KXActionRunner::CheckExceptionToAnimTurn(eBASE turnBase) const {
    return !Single::Hard()->DoNotReturn() && !IsStateToTurn() && turnBase != m_eBaseOfDest();
}
bool KXActionRunner::SetAnimToTurn(eBASE turnBase) {
    if (!CheckExceptionToAnimTurn(turnBase)) return false;
    TimeScale = 0.8f;
    m_bIsLineToTurn = true;
    m_vDirection(GetDirectionToTarget(m_vTarget()));
    m_eBaseOfTurn(turnBase);
    m_fDecreaseSpeedAtRunning += m_fSpeed() * Single::HardValue()->f_RUN_DecreaseSpeedToTurn;
    ChangeToState(Run_Uturn, 0.15f);
    return true;
}
void KXActionRunner::OnEnterUturnAni(int, int) {
    if (const float faster = Info()->GetRunningAcceleration(true); faster > 0) TimeScale = 1 - faster;
}
void KXActionRunner::OnEnterUturn(int, int) {
    constexpr float NextTurn = 3;  // seconds
    m_bTryTurn = false;
    Actor->ResetMovementXRotate();
    const float faster = Info()->GetRunningAcceleration(true);
    if (faster > 0) {
        StopEffect(FX_Skill_Corwin_01);
        StopEffect(FX_Skill_Corwin_02);
    }
    m_movementTrun.Reset(1 + faster, 0, -180, EaseKind::EaseIn);
    Single::Coroutine()->WaitMatch(Call<&KXActionRunner::TryTrun>(this), NextTurn);
}
void KXActionRunner::OnFixedUpdateToUTurn(int) {
    constexpr float Homing = 2.5f;  // degrees a tick
    m_vTarget(GetPosToLineDirection(m_vDirection()));
    if (!CheckExceptionToRunning()) return;
    m_movementTrun.Update();
    Vec3 pos = Actor->GetPosition(true), direction = m_vDirection();
    KXPhysicsKXT::GuidedMissile(pos, direction, m_vTarget().Flat(), Homing, m_fSpeed());
    Actor->SetPosition(pos);
    Actor->SetRotation(Quat::Around(Axis::Up, m_movementTrun.GetValue()) * direction, false);
    SetDiclineSpeed(Single::HardValue()->f_RUN_DeclineToTurn);
}
void KXActionRunner::OnEndAnimToUTurn(int, int) {
    TimeScale = 1;
    const eBASE turnBase = m_eBaseOfTurn();
    if (turnBase == BASE_NONE) return KXUtil::LogError("턴이 종료되었는데 갈 곳이 없단다!!");
    if (IsFrontRun()) {
        SetAnimToRun(GetRPToTurnning(turnBase));
    } else {
        SetAnimRunToAdvance(turnBase);
    }
    m_eBaseOfTurn(BASE_NONE);
}

// ---- what is seen of a run

void KXActionRunner::PlayEffectAt(eCommonEffect effect, const Transform* bone) const {
    constexpr float Puff = 1;  // seconds
    if (bone) Single::Effect()->PlayEffectCommon(effect, bone->Position(), Quat{}, {}, Puff);
}
void KXActionRunner::OnChangeAnimToRunNormal(int, int) {
    TimeScale = 1;
    if (Model()) Model()->ToggleToParts(ePlayerMesh::Bat, false);
    if (IsStealBase() && Info()->GetStealingSkillForStealPercent() > 0 &&
        !Single::GameStep()->IsCurrentStep(eGameStep::CheckPlay))
        PlayEffectTogether(FX_Skill_Bertil_01);
}
void KXActionRunner::PlayDustEffect(int frame) {
    if (frame == 3) PlayEffectAt(Fx_FootDust, RFootBone);
    if (frame == 10) PlayEffectAt(Fx_FootDust, LFootBone);
}
void KXActionRunner::OnFrameUpdateToRunOfNormal(int, int frame) { PlayDustEffect(frame); }
void KXActionRunner::OnFrameUpdateToRunOfWithDust(int, int frame) { PlayDustEffect(frame); }
void KXActionRunner::OnFrameUpdateToRunOfSpurt(int, int frame) {
    if (frame == 5) PlayEffectAt(Fx_FootDust, RFootBone);
    if (frame == 12) PlayEffectAt(Fx_FootDust, LFootBone);
}
void KXActionRunner::OnEnterAniLevRun(int stateID, int frame) {
    if (!Single::Effect()->IsPlayEffect(FX_Skill_Lev_02)) PlayEffectTogether(FX_Skill_Lev_02);
    OnChangeAnimToRunNormal(stateID, frame);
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
