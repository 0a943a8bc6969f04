#include "Script/Match/Step/KXStep_HomeRun.h"

#include "Script/Data/Rules/HardValueTable.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Step/Orders.h"

namespace {
constexpr std::string_view SwingDelay = "HomeRunNodoubt_SwingDelay", MoveDelay = "HomeRunNodoubt_MoveDelay";
constexpr std::string_view TrotStages[] = {"HomeRunActionStep1", "HomeRunActionStep2", "HomeRunActionStep3"};

void ClearTimeEvent() {
    for (std::string_view id : TrotStages) Single::Timer()->DelTimeEvent(id);
}
}  // namespace

// ---- shown as it flies

void KXStep_HomeRunNormal::ReadyStep() {
    Ball()->AddEventFunc(eBallEvent::BoundToDecision, Call<&KXStep_HomeRunNormal::OnBallEventToBound>(this));
    CreateSkip("StartHomerun", Call<&KXStep_HomeRunNormal::OnEventToStartHomerunPlay>(this), false,
               KXHardKXT::GetSwingDelay());
}
void KXStep_HomeRunNormal::CancelReady() {
    Ball()->DelEventFunc(eBallEvent::BoundToDecision, Call<&KXStep_HomeRunNormal::OnBallEventToBound>(this));
    DeleteSkip("StartHomerun");
}
void KXStep_HomeRunNormal::InitialStep() {
    Ctrl(P::SkillInfoReset);
    Ctrl({R::RegeditRunnerToHitter, R::CancelStealRecoard, R::StartAutoRunning});
    Announce(eMatchMoment::HomeRunFlies);
    StartSpectatorAnimation();
}
void KXStep_HomeRunNormal::CtrlActorsToStart() {
    Ctrl({R::HomeRunToSlowRunning, R::RecordToHomerun});
    Ctrl(C::ToggleOn);
    Ctrl(C::SadCatchPitchBall, KXActorCtrlArgs(0.0f));
    CtrlToJudge({eJudge::Chief, eJudge::Base2}, J::ToggleOn);
    CtrlToAllJudge(J::IdleToStand);
    CtrlToAllJudge(J::MoveAIOn);
}
namespace {
eDecisionUnit HomerunUnit() {
    return Single::GameState()->GetRunnerInfo().size() == 4 ? eDecisionUnit::GrandSlam : eDecisionUnit::Homerun;
}
float FlyDistance(const EventParamToBall& ball) { return Distance(ball.vBallPos, Single::HardValue()->v_StrikeCenter); }
}  // namespace
void KXStep_HomeRunNormal::OnBallEventToBound(const EventParamToBall& ball) {
    ShowDecision(HomerunUnit(), 5, Single::Engine()->GetActorToNowHitter(false), FlyDistance(ball));
    Announce(eMatchMoment::HomeRunLanded);
    NextStep();
}
void KXStep_HomeRunNormal::FinalStep() {
    CancelReady();
    InitBallState();
    StopSpectatorAnimation();
}

// ---- no doubt about it

void KXStep_HomeRunNodoubt::ReadyStep() {
    Ball()->AddEventFunc(eBallEvent::BoundToDecision, Call<&KXStep_HomeRunNodoubt::OnEventDecisionBoundBall>(this));
}
void KXStep_HomeRunNodoubt::CancelReady() {
    Ball()->DelEventFunc(eBallEvent::BoundToDecision, Call<&KXStep_HomeRunNodoubt::OnEventDecisionBoundBall>(this));
}
void KXStep_HomeRunNodoubt::InitialStep() {
    StopSkillEfect();
    Ctrl(P::SkillInfoReset);
    Ctrl({R::CancelStealRecoard, R::StartAutoRunning});
    Ctrl(P::FaceExpresToSurpris);
    StartSpectatorAnimation();
}
void KXStep_HomeRunNodoubt::SetTimeEventToDelaySwing(float seconds) {
    Single::Timer()->AddTimeEvent(SwingDelay, Call<&KXStep_HomeRunNodoubt::OnTimeEventToSwingDelay>(this), seconds);
}
void KXStep_HomeRunNodoubt::OnTimeEventToSwingDelay() {
    CtrlActors();
    SetCameraToFly();
}
void KXStep_HomeRunNodoubt::CtrlActors() {
    Ctrl({R::ToggleOff, R::HomerunToRunning, R::RecordToHomerun});
    CtrlToJudge({eJudge::Chief, eJudge::Base2}, J::ToggleOn);
    CtrlToAllJudge(J::IdleToStand);
}
void KXStep_HomeRunNodoubt::SetCameraToFly() {
    const bool fromRight = Ball()->HitFlyInfo().DecisionBoundPos().x < 0;  // the ball comes down on the left
    SetCamera(fromRight ? eCameraStep::HomeRun_Nodoubt_Fly_Right : eCameraStep::HomeRun_Nodoubt_Fly_Left, BallObject());
}
void KXStep_HomeRunNodoubt::SetCameraToLookHitter() {
    const KXActionHitter* hitter = Single::Engine()->GetActionToNowHitter(false);
    SetCamera(hitter && hitter->GetDirectionToHand() == eDirection::Right ? eCameraStep::HomeRun_Nodoubt_RightHitter
                                                                          : eCameraStep::HomeRun_Nodoubt_LeftHitter);
}
void KXStep_HomeRunNodoubt::OnEventDecisionBoundBall(const EventParamToBall& ball) {
    Single::Timer()->ExecuteTimeEvent(SwingDelay);  // the runners set off no later than the ball lands
    ShowDecision(HomerunUnit(), 5, Single::Engine()->GetActorToNowHitter(false), FlyDistance(ball));
    Announce(eMatchMoment::HomeRunLanded);
    Single::Timer()->AddTimeEvent(MoveDelay, Call<&KXStep_HomeRunNodoubt::OnTimeEventToMoveDelay>(this), 1);
}
void KXStep_HomeRunNodoubt::OnTimeEventToMoveDelay() {
    InitBallState();
    MoveTo(eGameStep::HomeRunAction);
}
void KXStep_HomeRunNodoubt::FinalStep() {
    Ctrl(P::FaceExpresToNormal);
    CancelReady();
    Single::Timer()->DelTimeEvent(SwingDelay);
    Single::Timer()->DelTimeEvent(MoveDelay);
    StopSpectatorAnimation();
}

// ---- the trot

void KXStep_HomeRunAction::InitialStep() {
    Ctrl(P::SkillInfoReset);
    Ctrl(D::StopDefense);
    Ctrl({R::CancelStealRecoard, R::StopAutoRunning});
    Ctrl({C::ToggleOn, C::SadCatchPitchBall});
    Ctrl({H::FaceExpresToSmile, H::DisableBat});
    CtrlToAllJudge(J::IdleToStand);
    StartSpectatorAnimation();
    ChangeActionStep(eHomeRunActionStep::Base_1);
    CreateSkip("HomeRunAction", Call<&KXStep_HomeRunAction::OnEventToSkip>(this), true, 0);
}
void KXStep_HomeRunAction::ChangeActionStep(eHomeRunActionStep step) {
    float time = 2;
    switch (eNowActionStep = step) {
    case eHomeRunActionStep::Base_1: OnActionStepToBase1(); break;
    case eHomeRunActionStep::CloseUpPitcher: OnActionStepToPitcher(); break;
    case eHomeRunActionStep::HomeIn: {
        DeleteSkip("HomeRunAction");  // a tap leads here, and no further
        OnActionStepToBaseHome();
        const KXActor* hitter = Single::Engine()->GetActorToNowHitter(false);
        time = hitter && hitter->m_pInfo->IsHomerunCelemony() ? 9.4f : 3;
        break;
    }
    }
    ClearTimeEvent();
    Single::Timer()->AddTimeEvent(TrotStages[static_cast<size_t>(step)],
                                  Call<&KXStep_HomeRunAction::OnTimeEventToNext>(this), time);
}
void KXStep_HomeRunAction::OnTimeEventToNext() {
    if (eNowActionStep == eHomeRunActionStep::HomeIn) {
        OnTimeEventToActionBaseHome();
        return;
    }
    ChangeActionStep(static_cast<eHomeRunActionStep>(static_cast<int>(eNowActionStep) + 1));
}
void KXStep_HomeRunAction::OnEventToSkip() {
    if (eNowActionStep != eHomeRunActionStep::HomeIn) ChangeActionStep(eHomeRunActionStep::HomeIn);
}
void KXStep_HomeRunAction::OnActionStepToBase1() { Ctrl({R::HomerunAction1, R::HomerunAction2}); }
void KXStep_HomeRunAction::OnActionStepToPitcher() { Ctrl(P::Homerun); }
void KXStep_HomeRunAction::OnActionStepToBaseHome() { Ctrl({R::HomerunAction3, R::HomerunAction4}); }
void KXStep_HomeRunAction::FinalStep() {
    ClearTimeEvent();
    Ctrl(R::SkipToHomerun);
    StopSpectatorAnimation();
    DeleteSkip("HomeRunAction");
}
