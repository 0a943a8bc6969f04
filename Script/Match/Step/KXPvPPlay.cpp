/*
 * Plays a match against another person through a relay, and goes on against the computer when that
 * person drops out. The steps send what happens here and store the answers in the Facts of
 * KXPvPMgr, which their FinalStep clears again. If the opponent goes,
 * KXPvPPlay_CheckChangeGameMode exchanges the table of steps for its single-player counterpart and
 * hands the other side to the computer. KXPvPPlay_TimeOutWait clears the field while the match is
 * held.
 */
#include "Script/Match/Step/KXPvPPlay.h"

#include "Script/Data/Texts/Extensions.h"
#include "Script/Framework/EncryptedPlayerPrefs.h"
#include "Script/Framework/Ids/eString.h"
#include "Script/Framework/KXCoroutineKXT.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Control/KXActorCtrlManager.h"
#include "Script/Match/Engine/KXFrameReplayKXT.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Peer/KXNetworkController.h"
#include "Script/Match/Peer/KXPvPMgr.h"
#include "Script/Match/Peer/MatchPreparation.h"
#include "Script/Match/Peer/PeerOrders.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Match/Step/Orders.h"
#include "Script/Network/Messages/Peer.h"
#include "Script/Network/Messages/Relay.h"
#include "Script/Network/TcpNetworkGroup.h"
#include "Script/Records/LoginRecord.h"
#include "Script/Records/Play.h"

namespace PVP = Tcp::PVP;
using enum eGameStep;

// ---- opening and entrances

void KXPvPPlay_StartGame::InitialStep() {
    // The opponent's name is saved at once and deleted in KXPvPPlay_EndGame, so the key is there
    // as long as a friendly match has not reached its end.
    if (Single::GameInfo()->FriendlyMode) {
        EncryptedPlayerPrefs::SetString(MatchPreparation::FriendlyKey(), Single::Login()->OpponentTeamName);
        EncryptedPlayerPrefs::Save();
    }
    Single::Judge()->PvPAddScore();
    PeerOrders::Bind(Single::ActorCtrl()->Port());
    KXPlay_StartGame::InitialStep();
    // A restarted match, or one that cannot send yet, leaves the opening for the waiting step and
    // shows the waiting text. InGameEnter below is called in either case.
    if (KXPvPMgr::Instance()->IsRestart || !KXPvPMgr::Instance()->IsReadyToSend()) {
        DirectMoveTo(TimeOutWait);
        KXPvPMgr::Instance()->Facts.SetPvPWait(true, Extensions::Get(eString::Common_Network_WaitingSync),
                                               ePvPWaitType::MyTimeOut);
    }
    KXPvPMgr::Instance()->InGameEnter();
}

void KXPvPPlay_StartGame::CtrlDefender() {
    // A restart goes straight to the waiting step, so the fielders are not sent to their places.
    if (!KXPvPMgr::Instance()->IsRestart) KXPlay_StartGame::CtrlDefender();
}

void KXPvPPlay_ChangeTurns::InitialStep() {
    PVP::C2S_InningChanged message;
    message.SingleMode = Single::GameStep()->IsSinglePvPStep();
    // The message is dropped when nothing can be sent; the change of turns goes on without it.
    if (Network::KXNetworkController::IsItPossibleSend()) KXPvPMgr::Instance()->GroupPVP->Send(message);
    KXStep_ChangeTurns::InitialStep();
}

void KXPvPPlay_ChangeTurns::FinalStep() {
    // The answer stored at the end of the inning lasts until the turns have changed.
    KXPvPMgr::Instance()->Facts.pEndInning.reset();
    KXStep_ChangeTurns::FinalStep();
}

void KXPvPPlay_EnterPitcher::InitialStep() {
    KXPlay_EnterPitcher::InitialStep();
    PVP::EnterPitcher request;
    // Read after the parent's step, so it is the number of the pitcher who stands in the engine
    // once the entrance has begun.
    request.PlayerSeq = Single::Engine()->GetActorToPitcher()->Info()->PlayerSeq;
    KXPvPMgr::Instance()->C2S_Send(
        request, InThisVisit([](const auto& answer) { KXPvPMgr::Instance()->Facts.pEnterPitcher = answer; }));
}

void KXPvPPlay_EnterPitcher::FinalStep() {
    // Cleared on leaving, so that the next entrance cannot take this answer for its own.
    KXPvPMgr::Instance()->Facts.pEnterPitcher.reset();
    KXPlay_EnterPitcher::FinalStep();
}

void KXPvPPlay_EnterHitter::InitialStep() {
    // Comes first, because it may set the batter whose number is sent below and the runners he
    // finds on base. In this class the hook is filled in by the full count mode.
    SetPvPGameState();
    KXPlay_EnterHitter::InitialStep();
    PVP::EnterHitter request;
    request.PlayerSeq = Single::Engine()->GetActorToNowHitter()->Info()->PlayerSeq;
    KXPvPMgr::Instance()->C2S_Send(
        request, InThisVisit([](const auto& answer) { KXPvPMgr::Instance()->Facts.pEnterHitter = answer; }));
}

void KXPvPPlay_EnterHitter::FinalStep() {
    KXPvPMgr::Instance()->Facts.pEnterHitter.reset();
    KXPlay_EnterHitter::FinalStep();
}

void KXPvPPlay_Fullcount_EnterHitter::InitialStep() {
    KXPvPPlay_EnterHitter::InitialStep();
    KXGameState& state = *Single::GameState();
    // Set after the parent's step, so that this count stands whatever the entrance did to it: each
    // batter begins with three balls, two strikes and two outs.
    state.m_iBallCount = 3;
    state.m_iStrikeCount = state.m_iOutCount = 2;
}

void KXPvPPlay_Fullcount_EnterHitter::SetPvPGameState() {
    // Reads the flag and clears it in one go, so the bases are filled once, at the first batter
    // after the start of an inning.
    if (!std::exchange(Single::GameState()->m_bInningStart, false)) return;
    KXTeam& team = *Single::Engine()->GetTeamToAttack();
    // A side that has no batter yet begins with Hitter_3; one that has keeps its place in the
    // order.
    if (!team.IsNowHitter()) team.m_eNowHitter = eOrderHitters::Hitter_3;
    SetLastHittersToRunners({eBASE::BASE_1, eBASE::BASE_2, eBASE::BASE_3});
}

// ---- ends

void KXPvPPlay_EndInning::FrameMove(int callCount) {
    const bool asksRelay = Single::GameStep()->IsRealPvPStep() && Network::KXNetworkController::IsItPossibleSend() &&
                           !Single::GameState()->IsEndGameOfEndInning();
    // Later frames do nothing, so the request goes out once.
    if (callCount != 1) return;
    if (!asksRelay) return KXStep_EndInning::FrameMove(callCount);
    // The teams are flushed before the request. The move to ChangeInning is made by the answer, so
    // the step waits here until it comes.
    KXPvPMgr::FlushTeams();
    KXPvPMgr::Instance()->C2S_Send(PVP::EndInning(), InThisVisit([](const auto& answer) {
                                       KXPvPMgr::Instance()->Facts.pEndInning = answer;
                                       MoveTo(ChangeInning);
                                   }));
}

void KXPvPPlay_EndGame::AwaitResult() {
    PanelFacts& facts = KXPvPMgr::Instance()->Facts;
    // The end of the match clears what the panels still show about waiting, absence or giving up.
    facts.SetPvPWait(false);
    facts.opponentAway.reset();
    facts.opponentGaveUp = false;
    if (Single::GameInfo()->FriendlyMode) EncryptedPlayerPrefs::DeleteKey(MatchPreparation::FriendlyKey());
    // The parent's wait is armed by the acknowledgement, so its three seconds begin to count there
    // and the score cannot come up before it.
    KXPvPMgr::Instance()->SendEndGame(Single::GameState()->GameEndType,
                                      {this, "OnEndGameAck", [this] { KXPlay_EndGame::AwaitResult(); }});
}

// ---- the opponent is away

void KXPvPPlay_CheckChangeGameMode::OnOpponentGone() {
    // The match is held or between two halves: the record, or the ordinary check of the mode, chooses the table.
    if (!Single::GameStep()->IsRealPvPStep() ||
        !Single::GameStep()->IsCurrentStep(StepSet::From(EnterPitcher, ChangeInning)))
        return;
    // The relay answers the ready with the mode, or leaves it unanswered in a match that waits for the opponent.
    if (Single::GameStep()->IsCurrentStep(ChangeEvent) ||
        (Single::GameStep()->IsCurrentStep(InPlayReady) && Single::GameStep()->m_ePvPComplateStep == None))
        return;

    // A pitch that its pitcher has not let go of yet is chosen anew.
    const bool isUnderWay = Single::Engine()->GetActionToPitcher()->m_pPitchInfo.m_bNoConvertPitchDirection;
    if (Single::GameStep()->IsCurrentStep(StepSet::From(InPlayReady, StartPitch)) && !isUnderWay)
        return DirectMoveTo(InPlayReady);
    // The pitch is under way or the play has gone further, so the mode changes on the spot without
    // going back to InPlayReady.
    Run();
}

void KXPvPPlay_CheckChangeGameMode::OnSingleMode() {
    Run();
    // The computer's controllers have yet to get ready for this pitch; the relay has the user's ready already.
    Single::GameStep()->m_bPvPContinue = false;
    DirectMoveTo(InPlayReady);
    Single::GameStep()->m_bPvPContinue = true;
}

// Uses the step object from the current table and runs one frame of it, without moving the match
// to that step.
void KXPvPPlay_CheckChangeGameMode::Run() { Single::GameStep()->GetStepClass(PvPCheckChangeMode)->FrameMove(1); }

void KXPvPPlay_CheckChangeGameMode::FrameMove(int) {
    KXGameEngineKXT& match = *Single::Engine();
    // Betting and full count keep their own rules in a single-player form; other types become
    // SinglePvP.
    Single::GameStep()->CreateGameStep(
        Single::GameStep()->IsStepType(eGameStepType::PvPBetting)            ? eGameStepType::PvPBetting_Single
        : Single::GameStep()->IsStepType(eGameStepType::EventMode_FullCount) ? eGameStepType::EventMode_FullCount_Single
                                                                             : eGameStepType::SinglePvP);
    match.ResumeFromPeer();
    Ctrl(D::PvPAIJudgeDecision);
    // The opponent's controllers are replaced before SetCtrlModes, so the modes are set for the
    // computer that now plays them.
    Single::ActorCtrl()->ChangeOpponent(match.IsAttackToUser(), eCtrlMode::PvPSingleAI);
    match.SetCtrlModes();

    // The calls that this client came to and the other never made are now its own to make.
    const auto calls = Single::GameState()->PvPEarlyJudgeDecision;
    // The calls above are a copy made before this reset, so the loop does not depend on what the
    // reset leaves.
    KXPvPMgr::Instance()->ResetKeptPlays();
    for (const auto& [runner, call] : calls) {
        // Empty entries and those marked bCheck give no fielder and are passed over. A call is
        // also dropped if its runner is no longer on the bases.
        KXActionDefender* fielder = call && !call->bCheck ? match.GetActionToDefender(call->eDefender) : nullptr;
        if (fielder && Single::GameState()->IsRunner(runner)) fielder->PvPJudgeDecisionOfCatchBall(call.get());
    }
}

// Brings the match to a standstill from whatever step it was in: timers, speed, skips, kept plays,
// running and fielding are stopped or reset before the actors are hidden and the camera changes.
void KXPvPPlay_TimeOutWait::InitialStep() {
    KXGameEngineKXT& match = *Single::Engine();
    match.ResumeFromPeer();
    Single::FrameReplay()->StopRecord();  // of a home run; its own timer is cleared here
    Single::Timer()->ClearTimeAllEvent();
    Single::Timer()->RealSetGameSpeed(1);
    // Otherwise a skip armed by the step that was left could still fire during the wait.
    Single::GameStep()->m_cSkip.ClearEvent();
    Single::GameStep()->m_bDirectInPlayReady = false;
    KXPvPMgr::Instance()->ResetKeptPlays();

    Ctrl(D::StopDefense);
    Ctrl({R::CancelStealBase, R::StopAutoRunning, R::ClearFlowAction});
    Single::Judge()->ClearToKeepScore();
    InitBallState();
    match.ToggleOffToAllActor();
    StopSkillEfect();
    SetCamera(eCameraStep::TimeOutWait);
}

void KXPvPPlay_TimeOutWait::EndGameAfter(float seconds) {
    // The move is wrapped in InThisVisit because it comes seconds later, when the match may have
    // gone on from the wait.
    Single::Coroutine()->WaitMatch({Single::GameStep(), "EndGameAfter", InThisVisit([] { DirectMoveTo(EndGame); })},
                                   seconds);
}
