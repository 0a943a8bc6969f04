#include "Script/Match/Control/KXActorOPMNCtrl.h"

#include "Script/Data/Rules/HardValueTable.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/HeldBallChoice.h"
#include "Script/Match/Action/KXActionDefender.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Control/KXActorCtrlManager.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/KXUtil_Field.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"

using enum eBASE;

namespace {

bool IsHeldByOnePlayer() {
    const KXBall* ball = Single::Engine()->GetCurrentBall();
    return ball && ball->IsAttach() && ball->GetAttachAction() && ball->GetAttachAction()->IsOnePlayer();
}

}  // namespace

// ---- the runner

KXActionHitter* KXActorOPMNCtrl_Runner::Selected() {
    auto* runner = dynamic_cast<KXActionHitter*>(KXAction::OnePlayer());
    return runner && runner->IsActiveRunner() ? runner : nullptr;
}

void KXActorOPMNCtrl_Runner::InitialController() {
    Port().Bind(eCtrlOrder::AdvanceOne, Call<&KXActorOPMNCtrl_Runner::OnUIEventToOnePlayerAdvance>(this));
    Port().Bind(eCtrlOrder::TurnOne, Call<&KXActorOPMNCtrl_Runner::OnUIEventToOnePlayerTurn>(this));
    Port().Bind(eCtrlOrder::Sliding, Call<&KXActorOPMNCtrl_Runner::OnUIEventToSliding>(this));
    Port().Bind(eCtrlOrder::Stop, Call<&KXActorOPMNCtrl_Runner::OnUIEventToStop>(this));
    Port().Bind(eCtrlOrder::LeftSideStep, Call<&KXActorOPMNCtrl_Runner::OnUIEventToLeftSideStep>(this));
    Port().Bind(eCtrlOrder::RightSideStep, Call<&KXActorOPMNCtrl_Runner::OnUIEventToRightSideStep>(this));
}

void KXActorOPMNCtrl_Runner::FinalController() {
    using enum eCtrlOrder;
    KXActorMNCtrl_Runner::FinalController();
    Port().Unbind({AdvanceOne, TurnOne, Sliding, Stop, LeftSideStep, RightSideStep});
}

void KXActorOPMNCtrl_Runner::StartAutoRunning(const KXActorCtrlArgs&) {
    KXUtil::ForEachToRunner([this](KXActionHitter* runner) {
        if (runner == Single::Engine()->GetActionToNowHitter()) return;
        runner->IsOnePlayer() ? runner->CheckAnimToStandIdle() : SetSelfAction(runner);
    });
}

// While the button is held he aims one base further.
void KXActorOPMNCtrl_Runner::OnUIEventToOnePlayerAdvance(const CtrlOrder& order) {
    KXActionHitter* runner = Selected();
    if (!runner || Single::Judge()->IsKeepPlayer(runner->Info()->eOrderID)) return;
    const KXGameState& state = *Single::GameState();
    eBASE from = state.GetBaseToLinePlayer(runner->Info()->eOrderID);
    if (from == BASE_NONE) from = state.GetBaseToSafePlayer(runner->Info()->eOrderID);
    const eBASE next = KXHardKXT::GetNextBase(from);
    const eBASE goal = order.IsOn() && next != BASE_HOME ? KXHardKXT::GetNextBase(next) : next;
    if (from == BASE_NONE || !AdvanceSelected(*runner, goal, next)) return;
    runner->m_bFirstAdvance = false;
    if (Single::GameStep()->IsCurrentStep(eGameStep::HitsPlay) || std::exchange(Single::Judge()->m_bIsSteal, true))
        return;
    runner->SendEventToLeave();
}

bool KXActorOPMNCtrl_Runner::AdvanceSelected(KXActionHitter& runner, eBASE goal, eBASE next) {
    if (!IsOrderable() || goal == BASE_NONE || IsBusy(&runner)) return false;
    if (!Single::GameStep()->IsCurrentStep(eGameStep::HitsPlay) && !IsWayFree(runner, goal, next)) return false;
    runner.DelAIChecker(eRunnerTypeToAI::All);
    runner.ResetCheckBallState();
    if (runner.IsSafeAdvance()) {
        runner.SetAnimRunToSafeAdvanceOfNormal(goal, runner.m_eBaseOfSafeAdvance());
    } else if (!Single::GameStep()->IsStealStep() || Single::Judge()->m_bIsSteal) {
        runner.SetAnimRunToMNAdvance(goal);
    } else {
        runner.m_eBaseOfSteal(goal);
        runner.SetAnimRunToOnePlayerStealAdvance();
    }
    return true;
}

bool KXActorOPMNCtrl_Runner::IsWayFree(const KXActionHitter& runner, eBASE goal, eBASE next) {
    const KXGameState& state = *Single::GameState();
    for (eBASE base = next; base != BASE_HOME; base = KXHardKXT::GetNextBase(base)) {
        const KXActionHitter* before = state.GetActionToLineBase(KXHardKXT::GetPreviousBase(base));
        if (state.IsSafeRunner(base) || (before && before != &runner)) return false;
        if (const KXActionHitter* beyond = state.GetActionToLineBase(base); beyond && beyond->IsBackRun()) {
            ShowFail(beyond->Info()->eOrderID);
            return false;
        }
        if (base == goal) break;
    }
    return true;
}

void KXActorOPMNCtrl_Runner::OnUIEventToOnePlayerTurn(const CtrlOrder&) {
    KXActionHitter* runner = Selected();
    if (!runner || !IsOrderable() || IsBusy(runner) || runner->IsSafeAdvance()) return;
    const KXGameState& state = *Single::GameState();
    const eBASE base = state.GetBaseToLinePlayer(runner->Info()->eOrderID);
    if (base == BASE_NONE || base == BASE_HOME) return;
    const KXActionHitter* behind = state.GetActionToLineBase(KXHardKXT::GetPreviousBase(base));
    const KXActionHitter* blocker = behind && !behind->IsBackRun() ? behind : state.GetActionToSafeBase(base);
    if (blocker) return ShowFail(blocker->Info()->eOrderID);
    if (state.IsFullRunnerToPreviousBase(base, BASE_HOME) && Single::Judge()->m_bIsHit && !Single::Judge()->m_bIsFlyOut)
        return ShowFail(runner->Info()->eOrderID);  // he is forced
    runner->DelAIChecker(eRunnerTypeToAI::All);
    runner->SetAnimRunToMNTurnBack(base);
    Single::Judge()->RemoveKeepPlayer(runner->Info()->eOrderID);
}

void KXActorOPMNCtrl_Runner::OnUIEventToSliding(const CtrlOrder&) {
    KXActionHitter* runner = Selected();
    if (runner && runner->IsStateToRunning() && !IsBusy(runner) && !runner->IsStateToSliding()) runner->StartSliding();
}

void KXActorOPMNCtrl_Runner::OnUIEventToStop(const CtrlOrder&) {
    if (KXActionHitter* runner = Selected(); runner && !IsBusy(runner)) runner->RunStop();
}

void KXActorOPMNCtrl_Runner::OnUIEventToLeftSideStep(const CtrlOrder& order) {
    if (Selected()) Selected()->LeftSideStep(order.IsOn());
}

void KXActorOPMNCtrl_Runner::OnUIEventToRightSideStep(const CtrlOrder& order) {
    if (Selected()) Selected()->RightSideStep(order.IsOn());
}

// ---- the fielder

KXActionDefender* KXActorOPMNCtrl_Defender::Selected() {
    return Single::Engine()->IsDefenderToUser() ? dynamic_cast<KXActionDefender*>(KXAction::OnePlayer()) : nullptr;
}

void KXActorOPMNCtrl_Defender::InitialController() {
    EventManager::Instance().AddHandler<OnBallMomentEvent>(Call<&KXActorOPMNCtrl_Defender::OnBallMoment>(this));
}

void KXActorOPMNCtrl_Defender::StartHitsDefense(const KXActorCtrlArgs& args) {
    KXActorCtrl_Defender::StartHitsDefense(args);
    RegeditEventToUI();
}

void KXActorOPMNCtrl_Defender::StopDefense(const KXActorCtrlArgs& args) {
    KXActorCtrl_Defender::StopDefense(args);
    ClearEventToUI();
}

void KXActorOPMNCtrl_Defender::RegeditEventToUI() {
    Port().Bind(eCtrlOrder::MoveFielder, Call<&KXActorOPMNCtrl_Defender::OnUIEventTouchMoveDirection>(this));
    Port().Bind(eCtrlOrder::EndMoveFielder, Call<&KXActorOPMNCtrl_Defender::OnUIEventTouchEnd>(this));
}

void KXActorOPMNCtrl_Defender::ClearEventToUI() {
    using enum eCtrlOrder;
    if (Port().IsOpen(ThrowGauge)) Single::Engine()->Pause(false, ePauseReason::Developer);
    Port().Unbind({MoveFielder, EndMoveFielder, Throw, ThrowGauge});
}

void KXActorOPMNCtrl_Defender::OnBallMoment(const OnBallMomentEvent& event) {
    if (event.eMoment != eBallMoment::Catch || !Single::GameStep()->IsCurrentStep(eGameStep::HitsPlay)) return;
    if (!IsHeldByOnePlayer() || !Single::GameState()->IsRunningRunner()) return;
    Port().Bind(eCtrlOrder::Throw, Call<&KXActorOPMNCtrl_Defender::OnUIEventToThrow>(this));
    Port().Bind(eCtrlOrder::ThrowGauge, Call<&KXActorOPMNCtrl_Defender::OnUIEventToGauge>(this));
    Single::Engine()->Pause(true, ePauseReason::Developer);
}

// A base that he had better run to himself needs no gauge.
void KXActorOPMNCtrl_Defender::OnUIEventToThrow(const CtrlOrder& order) {
    KXGameState& state = *Single::GameState();
    if (!IsHeldByOnePlayer() || order.As<eBASE>() == BASE_NONE) return;
    state.m_eBookingThrowBase = order.As<eBASE>();
    if (state.m_iTime_FirstTimeBookingThrowBase == 0)
        state.m_iTime_FirstTimeBookingThrowBase = Single::Timer()->FrameCount();
    if (HeldBallChoice(*Selected()).CheckAIToBookingThrow()) ControllCallback(1);
}

void KXActorOPMNCtrl_Defender::OnUIEventToGauge(const CtrlOrder& order) {
    if (!Selected()) return;
    order.As<eGaugeResult>() == eGaugeResult::Speed ? SpeedCallback(order.vValue.x) : ControllCallback(order.vValue.x);
}

void KXActorOPMNCtrl_Defender::SpeedCallback(float speed) { Selected()->m_fThrowSpeed = speed; }

void KXActorOPMNCtrl_Defender::ControllCallback(float control) {
    KXActionDefender& fielder = *Selected();
    fielder.m_fThrowControll = control;
    Port().Unbind({eCtrlOrder::Throw, eCtrlOrder::ThrowGauge});
    Single::Engine()->Pause(false, ePauseReason::Developer);
    if (!IsHeldByOnePlayer()) return;
    if (Single::GameState()->m_eBookingThrowBase == BASE_NONE) return fielder.SetAnimToOutFieldCatchedAction();
    fielder.SetAnimToCatchedAction();
}

// The drag is taken as the camera sees the field: upwards is away from it.
void KXActorOPMNCtrl_Defender::OnUIEventTouchMoveDirection(const CtrlOrder& order) {
    constexpr float Ahead = 100;  // metres
    KXActionDefender* fielder = Selected();
    if (!fielder || IsHeldByOnePlayer() || !fielder->m_bRunControll) return;
    const float angle = order.vValue == Vec2{} ? 0 : Atan2(order.vValue.x, order.vValue.y) * RadToDeg;
    const Vec3 at = fielder->Actor->GetPosition(true);
    const Vec3 away = (at - Single::Camera()->GetPose(1).pos).Flat().Normalized();
    const bool chases = Single::GameStep()->IsCurrentStep({eGameStep::HitsPlay, eGameStep::FoulPlay});
    fielder->SetAnimRunToPosition(chases ? eDefenderTypeToRun::Normal : eDefenderTypeToRun::Walk,
                                  eDefenderAimToRun::Positioning, at + Quat::Around(Axis::Up, angle) * away * Ahead,
                                  Single::HardValue()->v_StrikeCenter, 0, chases ? KXActionDefender::NoAngle : angle);
}

void KXActorOPMNCtrl_Defender::OnUIEventTouchEnd(const CtrlOrder&) {
    if (Selected() && Selected()->m_bRunControll) Selected()->StopMove();
}
