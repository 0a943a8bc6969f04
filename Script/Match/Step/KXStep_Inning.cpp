#include "Script/Match/Step/KXStep_Inning.h"

#include "Script/Framework/EventManager.h"
#include "Script/Framework/ResultGate.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Control/KXActorCtrlManager.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Engine/Rules/KXRecorder.h"
#include "Script/Match/Peer/KXPvPMgr.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"
#include "Script/Match/Simulation/KXSimulator.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Match/Step/KXStep_Opening.h"
#include "Script/Match/Step/Orders.h"
#include "Script/Session/KXSceneManagerKXT.h"

namespace {
void HideBall() {
    if (KXBall* ball = Single::Engine()->GetCurrentBall()) ball->SetToggleRender(false);
}
void ShowChange(eActorType type, KXActor* outgoing, KXActor* incoming) {
    KXUIDecisionEvent event;
    event.eUnit = eDecisionUnit::ChangePlayer;
    event.m_eChangePlayerType = type;
    event.m_pChangePlayerTo = outgoing;
    event.m_pChangePlayerFrom = incoming;
    EventManager::Instance().TriggerEvent(event);
}
}  // namespace

// ---- half-inning

void KXStep_EndInning::InitialStep() {
    if (std::exchange(Single::Judge()->m_bIsEndHitterBox, false)) Ctrl(H::RecordToNowHitter);
    Ctrl(R::EndPlaying);
}
void KXStep_EndInning::FrameMove(int callCount) {
    if (callCount != 1) return;
    if (Single::GameState()->IsEndGameOfEndInning()) {
        WaitInStep(1, [] { MoveTo(eGameStep::EndGame); });
    } else {
        MoveTo(eGameStep::ChangeInning);
    }
}

void KXStep_ChangeInning::InitialStep() {
    KXGameState* state = Single::GameState();
    state->m_bIsFirstInning = false;
    if (state->m_eIntrude == eIntrude::BtnIntrude) state->m_eIntrude = eIntrude::none;
    KXActor* pitcher = Single::Engine()->GetActorToPitcher();
    SetCamera(IsDugoutLeft() ? eCameraStep::EndInning_RightTeam : eCameraStep::EndInning_LeftTeam,
              pitcher ? pitcher->Body() : nullptr);
    Ctrl(P::SkillInfoReset);
    Ctrl(H::MoveToDogout);
    Ctrl(R::MoveToDogout);
    Ctrl(D::MoveToDugout);
    DisableAllHUD();
    CtrlToAllJudge(J::RunToDugout);
    Single::Judge()->CloseHitter();  // nobody on the field has scored yet
    Single::Judge()->InitToHitterValue();
    WriteRecordToHoldPitcher();
    HideBall();
    const float wait = Single::GameStep()->IsStepType(eGameStepType::HitSimul) ? 0.5f : 5;
    CreateSkip("ChangeInning", Call<&KXStep_ChangeInning::OnEventToSkip>(this), true, wait);
}
void KXStep_ChangeInning::WriteRecordToHoldPitcher() {
    if (KXTeam* winner = Single::Engine()->GetTeamToWin()) Single::Recorder()->WriteRecordToHoldPitcher(winner);
}

// ---- the match

void KXStep_EndGame::CtrlActors() {
    Ctrl(H::MoveToDogout);
    Ctrl(R::MoveToDogout);
    Ctrl(D::MoveToDugout);
    Ctrl(P::RecordToPitcher);
    DisableAllHUD();
    CtrlToAllJudge(J::RunToDugout);
}
void KXStep_EndGame::InitialStep() {
    KXGamePlayData* info = Single::GameInfo();
    info->m_eSimulMode = eSimulationMode::AllPlay;
    Single::Engine()->IsRestart = info->m_bIsLoopGame;
    Single::Timer()->SetGameSpeed(1);
    for (KXTeam* team : {Single::Engine()->GetTeamToHome(), Single::Engine()->GetTeamToAway()})
        team->m_bKeepHitter = false;
    SetCamera(IsDugoutLeft() ? eCameraStep::EndGame_RightTeam : eCameraStep::EndGame_LeftTeam);
    CtrlActors();
    Single::ActorCtrl()->DeleteAllController();
    HideBall();
    info->SetGameLogToCatchError();
    info->SetGameLogToHitBalance();
    info->m_bInGame = false;
}
void KXStep_EndGame::FinalStep() { ResultGate::Instance().m_bPossibleNextStep = false; }

void KXStep_EndGameScore::FinalStep() { ResultGate::Instance().m_bPossibleNextStep = false; }
void KXStep_EndGameScore::OnEventToEndStep() {
    Single::Hard()->StopEffects();
    if (KXHardKXT::IsPvPMode()) return KXPvPMgr::Instance()->GoOutGame();
    Single::Scene()->GoTo(eSceneType::Lobby);
}

// ---- substitutions

void KXStep_ChangePitcher::InitialStep() {
    ShowChange(eActorType::Pitcher, Single::Engine()->GetActorToPitcher(),
               Single::GameState()->GetActorToChangePitcher());
    Ctrl(P::ChangePitcher);
    CtrlToAllJudge(J::IdleToAround);
}
void KXStep_ChangeHitter::InitialStep() {
    ShowChange(eActorType::Hitter, Single::Engine()->GetActorToNowHitter(false),
               Single::GameState()->GetActorToChangeHitter());
    StopHitterSkillEffect();
    Ctrl(H::ChangeHitter);
    CtrlToAllJudge(J::IdleToAround);
}
void KXStep_ChangeRunner::InitialStep() {
    ShowChange(eActorType::Runner, Single::GameState()->GetActorToChangeOriRunner(),
               Single::GameState()->m_pChangeRunner);
    Ctrl({R::StopAutoRunning, R::ChangeRunner});
    CtrlToDefender(D::ReadyPositioning, {eDefensePosition::PITCHER});
    Ctrl({C::ToggleOn, C::Sign});
    CtrlToJudge({eJudge::Chief}, J::ToggleOn);
    CtrlToAllJudge(J::IdleToAround);
    CtrlToJudge({eJudge::Base2}, J::ToggleOn);
    CreateSkip("ChangeRunner", Call<&KXStep_ChangeRunner::OnEventToSkip>(this), true, 3.5f);
}
void KXStep_ChangeRunner::FinalStep() {
    Ctrl(R::SkipToMainSafeBase);
    DeleteSkip("ChangeRunner");
}

// ---- mode of play

void KXStep_CheckChangeGameMode::FrameMove(int) {
    const eGameStepType beforeStepType = Single::GameStep()->GetStepType();
    CheckToCheckChangeGameMode();
    CheckIntrude();
    Single::GameStep()->CreateActorCtrl();
    MoveToNextStep(beforeStepType);
}
void KXStep_CheckChangeGameMode::CheckToCheckChangeGameMode() {
    KXGamePlayData* info = Single::GameInfo();
    if (Single::Hard()->m_eGameMode != PacketData::eGameMode::None) info->m_eGameMode = Single::Hard()->m_eGameMode;
    Single::GameState()->SetIntrude();
    eGameStepType type = info->m_eGameMode == PacketData::eGameMode::VexorLeague
                             ? eGameStepType::PvPBetting
                             : KXGameStepManager::GetStepTypeToGameMode(info->m_eGameMode);
    if (Single::GameStep()->IsStepType(type)) return;
    if (type == eGameStepType::HitSimul) {
        Single::Camera()->SetOnOffMiniCamera(true, eSmallCameraStep::MiniSimulationView);
    } else {
        Single::Timer()->RealSetGameSpeed(1);
    }
    Single::GameStep()->CreateGameStep(type);
    Single::Engine()->SetCtrlModes();
}
// A simulated match is played by the user for as long as he has taken over.
void KXStep_CheckChangeGameMode::CheckIntrude() {
    KXGameStepManager* steps = Single::GameStep();
    if (steps->GetOrderedFamily() != eStepFamily::Simulation) return;
    eIntrude& intrude = Single::GameState()->m_eIntrude;
    if (intrude == eIntrude::none && KXSimulator::IsOnePlayerUp()) intrude = eIntrude::ActorIntrude;
    const eStepFamily family = intrude == eIntrude::none ? eStepFamily::Simulation : eStepFamily::OfMode;
    if (steps->GetFamily() == family) return;
    Single::Simulator()->Initialize();
    Single::Timer()->RealSetGameSpeed(1);
    steps->CreateGameStep(family);
}
void KXStep_CheckChangeGameMode::MoveToNextStep(eGameStepType beforeStepType) {
    using enum eGameStep;
    KXGameStepManager* steps = Single::GameStep();
    const eGameStep before = steps->GetBeforeStep();
    const KXActor* pitcher = Single::Engine()->GetActorToPitcher();
    eGameStep next = EnterHitter;
    if (before == DecisionStrike || before == DecisionBall || steps->IsDirectInPlayReady(beforeStepType) ||
        (steps->IsPvPStep() && before == InPlayReady)) {
        next = InPlayReady;
    } else if (pitcher && !pitcher->IsPitcherEnterGround) {
        next = EnterPitcher;
    } else if (!steps->IsPvPStep() && Single::GameState()->m_eIntrude == eIntrude::BtnIntrude && before != InPlayEnd &&
               before != ChangeTurns) {
        next = Single::GameState()->m_bIsUserAttacker ? EnterReady : InPlayReady;
    }
    DirectMoveTo(next);
}

void KXStep_CancleIntrude::FrameMove(int) {
    KXGameStepManager* steps = Single::GameStep();
    Single::GameState()->m_eIntrude = eIntrude::none;
    KXStep_CheckSnapShot::SetTactics();
    steps->OrderFamily(eStepFamily::Simulation);
    steps->CreateGameStep(eStepFamily::Simulation);
    steps->CreateActorCtrl();
    MoveTo(eGameStep::Simulation);
}
