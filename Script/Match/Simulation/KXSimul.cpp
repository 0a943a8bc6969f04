#include "Script/Match/Simulation/KXSimul.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameData.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Engine/Stadium/KXStadiumController.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Match/Step/Orders.h"

using enum eGameStep;

namespace {

constexpr float ToFirstBase = 2;  // seconds for a walk or a hit batter

void ShowBattedBall() { Single::Camera()->ChangeMiniCamera(eSmallCameraStep::MiniViewHitsPlay, true); }

}  // namespace

// ---- entrances

void KXSimul_StartGame::InitialStep() {
    KXPlay_StartGame::InitialStep();
    SetCamera(eCameraStep::SimulationView);
    KXStep_CheckSnapShot::SetTactics();
}

void KXSimul_ChangeTurns::InitialStep() {
    constexpr float Seconds = 4;
    Single::GameState()->AddInning();
    Single::GameData()->Stadium()->SetStadiumTimeZone(KXGameState::GetTimeZone());
    CreateSkip("ChangeTurns", Call<&KXStep_ChangeTurns::OnUIEventToSkip>(this), false, Seconds);
}

void KXSimul_EnterPitcher::MoveNextStep() {
    MoveTo(Single::GameState()->GetActorToChangePitcher() ? Simulation : CheckChangeMode);
}

void KXSimul_EnterHitter::InitialStep() {
    KXStep_EnterHitter::InitialStep();
    SetCamera(eCameraStep::SimulationView);
}

// ---- the pitch

void KXSimul_InPlayReady::InitialStep() {
    KXStep_InPlayReady::InitialStep();
    Ctrl(H::EnableHUD);
    SetHUD(true);
}

void KXSimul_InPlayReady::CtrlToActors() {
    Ctrl(D::SkipToDefenseReadyPositioning);
    Ctrl({R::CheckAIToChangeRunner, R::RecordToMainSafeBase, R::SkipToMainSafeBase, R::LeadStep, R::StopAutoRunning});
    Ctrl({P::CheckAIToChangePitcher, P::StartCheckBase, P::ReadyToPitch});
    Ctrl({H::CheckAIToChangeHitter, H::ReadyHitter});
    Ctrl(C::ToggleOn);
    Ctrl(C::Sign, KXActorCtrlArgs(static_cast<int>(InPlayReady)));
    CtrlToJudge({eJudge::Chief, eJudge::Base2}, J::ToggleOn);
    CtrlToAllJudge(J::IdleToBasicPos);
}

void KXSimul_FourBallPlay::WaitForBatter() {
    CreateSkip("FourBallPlay", Call<&KXStep_FourBallPlay::OnTimeEventToNext>(this), false, ToFirstBase);
}

void KXSimul_DeadBallPlay::WaitForBatter() {
    CreateSkip("DeadBallPlay", Call<&KXStep_DeadBallPlay::OnEventToEnd>(this), false, ToFirstBase);
}

// ---- the ball in play

template<class Play> bool KXSimul_LiveBall<Play>::CheckToEndPlay() {
    const bool isOver = Play::CheckToEndPlay();
    Single::Camera()->SetStopTrace(isOver);
    return isOver;
}
template class KXSimul_LiveBall<KXStep_CheckPlay>;
template class KXSimul_LiveBall<KXStep_ErrorPlay>;
template class KXSimul_LiveBall<KXStep_FoulPlay>;
template class KXSimul_LiveBall<KXStep_HitsPlay>;
template class KXSimul_LiveBall<KXStep_StealPlay>;

void KXSimul_HitsPlay::InitialStep() {
    KXStep_HitsPlay::InitialStep();
    ShowBattedBall();
    SetCamera(eCameraStep::SimulMiniViewHitsPlay, BallObject());
    Ball()->SetActiveTrail(true);
}

void KXSimul_FoulPlay::InitialStep() {
    KXStep_FoulPlay::InitialStep();
    ShowBattedBall();
}

void KXSimul_GroundRuleDouble::InitialStep() {
    KXStep_GroundRuleDouble::InitialStep();
    ShowBattedBall();
}

void KXSimul_HomeRunNormal::InitialStep() {
    KXStep_HomeRunNormal::InitialStep();
    ShowBattedBall();
    Ball()->SetActiveTrail(true);
}

void KXSimul_HomeRunAction::InitialStep() {
    KXStep_HomeRunAction::InitialStep();
    Single::Camera()->SetStopTrace(true);
}

// ---- ends

void KXSimul_InPlayEnd::InitialStep() {
    KXGameStepManager& steps = *Single::GameStep();
    if (steps.GetFamily() == eStepFamily::Highlight) steps.CreateGameStep(eStepFamily::Simulation);
    KXPlay_InPlayEnd::InitialStep();
}

eGameStep KXSimul_InPlayEnd::GetStepToInPlay() {
    if (!Single::Judge()->m_bIsFoul) return Simulation;
    Ctrl(P::ReadyToPitch);
    Ctrl(H::ReadyHitter);
    Ctrl(C::Sign);
    Ctrl(R::LeadStep);
    CtrlToAllJudge(J::IdleToBasicPos);
    return Simulation;
}

void KXSimul_ChangeInning::InitialStep() {
    KXStep_ChangeInning::InitialStep();
    SetCamera(eCameraStep::SimulationView);
}
