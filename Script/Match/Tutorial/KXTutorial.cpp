#include "Script/Match/Tutorial/KXTutorial.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameData.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Match/Step/Orders.h"
#include "Script/Match/Tutorial/KXInGameTutorialKXT.h"
#include "Script/Match/Tutorial/TutorialMatch.h"
#include "Script/Platform/Analytics/Analytics.h"

using enum eGameStep;

// ---- the situation

void KXTutorial_StartGame::InitialStep() {
    InitGameState();
    ReadyActors();
    SetGameState();
    SetTeamState();
    Single::GameStep()->CreateActorCtrl();
    Single::GameData()->Stadium()->SetStadiumTimeZone(PacketData::eStadiumTimeZone::DayTime);
    Single::InGameTutorial()->OnMatchStart();
}

void KXTutorial_StartGame::SetGameState() {
    constexpr int Inning = 9, Outs = 2;
    KXGameState& state = *Single::GameState();
    state.m_eInning = eInning::Top;
    state.m_iInningCount = state.m_iInningBegin = Inning;
    for (KXTeam* team : {Single::Engine()->TeamUser(), Single::Engine()->TeamOpponent()})
        state.SetScoreCount(team, eEnterOrder::NONE, 0);
    state.m_iOutCount = Outs;
}

void KXTutorial_StartGame::SetTeamState() {
    constexpr int OpponentLevel = 1;
    Single::Engine()->TeamUser()->SetAILevel(KXTeam::UserAILevel);
    Single::Engine()->TeamOpponent()->SetAILevel(OpponentLevel);
    Single::Engine()->TeamUser()->m_eNowHitter = eOrderHitters::Hitter_1;
}

// ---- entrances

void KXTutorial_ChangeTurns::FinalStep() {
    Single::GameStep()->CreateActorCtrl();
    KXStep_ChangeTurns::FinalStep();
}

void KXTutorial_EnterPitcher::MoveNextStep() {
    if (Single::GameState()->GetActorToChangePitcher()) return KXPlay_EnterPitcher::MoveNextStep();
    MoveTo(EnterHitter);
}

void KXTutorial_EnterHitter::InitialStep() {
    KXPlay_EnterHitter::InitialStep();
    if (Single::Engine()->IsAttackToUser()) return;
    KXGameState& state = *Single::GameState();
    state.m_iStrikeCount = state.m_iBeforeStrikeCount = 2;
    state.m_iBallCount = state.m_iBeforeBallCount = 3;
}

void KXTutorial_InPlayReady::InitialStep() {
    SetCamera(Single::Hard()->GetCameraToInPlayReady());
    KXStep_InPlayReady::InitialStep();
    Single::InGameTutorial()->SetPlayerControlState();
}

void KXTutorial_InPlayReady::CtrlToActors() {
    Ctrl(D::SkipToDefenseReadyPositioning);
    Ctrl({R::RecordToMainSafeBase, R::SkipToMainSafeBase, R::LeadStep, R::StopAutoRunning, R::StartCheckSteal});
    Ctrl({P::ReadyToPitch, P::StartCheckBase});
    Ctrl({H::InitBattingValue, H::ReadyHitter});
    ReadyCatcherAndUmpires();
}

// ---- the ball in play

void KXTutorial_HitsPlay::InitialStep() {
    KXPlay_HitsPlay::InitialStep();
    if (Single::InGameTutorial()->IsCtrlState(KXInGameTutorialKXT::StealLesson))
        Single::GameState()->m_eBookingThrowBase = eBASE::BASE_1;
}

void KXTutorial_HitsPlay::FrameMove(int callCount) {
    KXPlay_HitsPlay::FrameMove(callCount);
    Single::InGameTutorial()->PlayToRunnerCtrl();
}

void KXTutorial_FoulPlay::ReadyStep() {
    KXStep_FoulPlay::ReadyStep();
    m_eFoulAction = eFoulAction::Normal;
}

void KXTutorial_FoulPlay::InitialStep() {
    KXStep_FoulPlay::InitialStep();
    m_eFoulAction = GetFoulActionOrBack();
    if (m_eFoulAction == eFoulAction::Normal)
        return SetCamera(Single::Hard()->GetCameraToHitOfOnlyHitterView(), BallObject());
    if (m_eFoulAction == eFoulAction::OutGroundFrontLeft) SetCamera(eCameraStep::Foul_OutGroundFrontLeft);
    if (m_eFoulAction == eFoulAction::OutGroundFrontRight) SetCamera(eCameraStep::Foul_OutGroundFrontRight);
    Ball()->SendBallEvent(eBallEvent::BoundToDecision);
}

void KXTutorial_FoulPlay::OnEventToStartFoulPlay() {
    if (m_eFoulAction != eFoulAction::Normal) return;
    CtrlActorsToNormalFoul();
    SetCamera(eCameraStep::Foul_Breathtaking, BallObject());
    SetHUD(true);
}

// ---- the end

void KXTutorial_HomeRunAction::InitialStep() {
    KXPlay_HomeRunAction::InitialStep();
    DeleteSkip("HomeRunAction");  // his first trot is not cut short
}

void KXTutorial_EndGame::InitialStep() {
    const bool isReplay = Single::GameInfo()->AgainTutorial;
    if (!isReplay) Platform::Analytics::SendEvent("iT_loading_out");
    LeaveTutorialMatch(isReplay ? eTutorialStep::a99_iT_skip : eTutorialStep::a01_TalkAbout_BoxOpen);
}
