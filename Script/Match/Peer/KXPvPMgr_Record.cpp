// The relay's word on the state of the match: the meeting before each pitch, its record, and substitutions.
#include "Script/Data/Texts/Extensions.h"
#include "Script/Framework/Ids/eString.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Action/Power.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Peer/KXNetworkController.h"
#include "Script/Match/Peer/KXPvPMgr.h"
#include "Script/Match/Peer/MatchRecord.h"
#include "Script/Match/Peer/RelayReports.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Match/Step/KXPvPPlay.h"
#include "Script/Network/Messages/Relay.h"
#include "Script/Network/TcpNetworkClient.h"
#include "Script/Network/TcpNetworkGroup.h"
#include "Script/Records/LoginRecord.h"

using namespace Tcp::PVP;

void KXPvPMgr::OnInplayReady(const S2C_InplayReady& notice) {
    if (!IsMatchRunning()) return;
    KXGameState& state = *Single::GameState();
    if (const int32_t* count = notice.player_change_count.Find(Single::Login()->AccountIdx))
        state.m_iTimeOutCount = *count;
    if (!notice.out_player_seqs.Empty()) {
        state.m_lstInPlayer = notice.in_player_seqs;
        state.m_lstOutPlayer = notice.out_player_seqs;
        state.m_lstPlayerRecord = notice.in_player_records;
    }

    KXGameStepManager& steps = *Single::GameStep();
    if (steps.IsCurrentStep(eGameStep::InPlayReady)) {
        if (notice.SingleMode && steps.IsRealPvPStep()) KXPvPPlay_CheckChangeGameMode::OnSingleMode();
        steps.m_ePvPComplateStep = eGameStep::InPlayReady;
        GroupPVP->Client().IsFrameSkip = true;  // what follows belongs to the steps after the meeting
        m_ballsAtMeeting = state.m_iBallCount;
        m_hasOpponentEndedPlay = false;
        MatchRecord::SkillSetting(notice.activated_skills);
    } else if (!steps.IsCurrentStep(eGameStep::TimeOutWait)) {
        return KXUtil::Log("[S2C_InplayReady] Not valid gamestep : {0}", steps.GetCurrentStep());
    }
    // Also a client that waits for its opponent: the record that brings him back is made from this snapshot.
    FlushTeams();
    GroupPVP->Send(MatchRecord::GetDebugInfo(notice.CheckSnapShotVersion));
    Single::TeamOpponent()->Network->ForgetStatistics();  // the opponent has reported his own
}

void KXPvPMgr::GameContinueInfoHandler(const S2C_GameContinueInfo& record) {
    const eGameStep step = Single::GameStep() ? Single::GameStep()->GetCurrentStep() : eGameStep::None;
    const bool isEndLost = IsEnding() && !m_ending->isAsked && !Facts.pEndGame;
    const bool isAlone = Single::GameInfo()->FriendlyMode && m_bOtherDelay;  // such a match can't go on
    if (isEndLost && (record.IsGameEnd || isAlone)) return RequestEndGame();
    if (isEndLost && record.Continue) TakeBackEnd();
    if (!IsMatchRunning() || IsEnding() || bGiveUp) return KXUtil::Log("Skip GameRecord : {0}", step);
    KXUtil::Log("ProcessGameRecord : {0}", step);
    // The interrupted step ends first, or its end would act on the state that the record has just set.
    Hold();
    KXGameStepManager& steps = *Single::GameStep();
    steps.CheckChangeMode(true);
    ResetKeptPlays();
    MatchRecord::Apply(record);
    FlushTeams();

    if (!record.Continue)
        return Facts.SetPvPWait(true, Extensions::Get(eString::Ingame_WaitingPlayer), ePvPWaitType::MyTimeOut);
    bPause = false;
    Facts.SetPvPWait(false);
    Facts.opponentAway.reset();
    if (!record.IsGameEnd) return steps.ChangeStepToDirect(eGameStep::InPlayReady);
    if (!Single::GameInfo()->FriendlyMode) return steps.ChangeStepToDirect(eGameStep::EndGame);
    EndFriendlyMatch(
        Format(Extensions::Get(eString::Ingame_Network_FriendlyMatch_End), Single::Login()->OpponentTeamName), {},
        GameGiveupType::None);
}

// The last play was lost with the connection and is played again, or the opponent whom the user was leaving is back.
void KXPvPMgr::TakeBackEnd() {
    m_ending.reset();
    Single::Engine()->Pause(false, ePauseReason::Notice);
    if (IsMatchRunning()) return;
    Single::GameInfo()->m_bInGame = true;
    Single::GameStep()->CreateActorCtrl();
    Single::GameStep()->ChangeStepToDirect(eGameStep::TimeOutWait);
}

void KXPvPMgr::OnPlayerChangeResponse(const S2C_PlayerChangeResponse& response) {
    using Request = PanelFacts::SubstitutionRequest;
    if (!IsMatchRunning()) return;
    const bool isOwn = Single::Login()->IsThatMe(response.request_account_idx);
    const bool isGranted = response.is_success && response.instant_change_success;
    if (isOwn) Facts.substitutionRequest = response.is_success && !isGranted ? Request::Reserved : Request::None;
    if (!isGranted) return;

    const KXActor* outgoing = isOwn ? Single::TeamUser()->GetActorToPlayerSeq(response.out_player_seq, false) : nullptr;
    const KXActor* incoming = isOwn ? Single::TeamUser()->m_dicBenchPlayer.Get(response.in_player_seq) : nullptr;
    if (outgoing && incoming) RelayReports::OnSubstitution(*outgoing, *incoming);

    KXGameState& state = *Single::GameState();
    state.m_lstInPlayer[response.request_account_idx].push_back(response.in_player_seq);
    state.m_lstOutPlayer[response.request_account_idx].push_back(response.out_player_seq);
    if (response.in_player_record)
        state.m_lstPlayerRecord[response.request_account_idx].push_back(response.in_player_record);
    m_inbox.DropWaiting();
    if (Single::GameStep()->IsCurrentStep(eGameStep::TimeOutWait)) return state.ChangePlayer();
    if (Single::GameStep()->IsCurrentStep(eGameStep::ChangeEvent)) return;
    UndoCrossedOrders();
    Single::GameStep()->ChangeStepToDirect(eGameStep::ChangeEvent);
}

// A pick-off or a chosen walk that reached the relay after the substitution was dropped there.
void KXPvPMgr::UndoCrossedOrders() const {
    KXGameState& state = *Single::GameState();
    KXActionPitcher& pitcher = *Single::Engine()->GetActionToPitcher();
    const bool isWalk = Single::GameStep()->IsCurrentStep(eGameStep::IntentionFourBall);
    if (isWalk) state.m_iBallCount = m_ballsAtMeeting;
    if (!state.m_bIsUserAttacker) {
        state.m_iPvPIntentionFourBall += isWalk;
        state.m_iPvPCheckCount += pitcher.IsCheckBase();
    }
    const bool isPowerSpent = pitcher.m_iPitchingPower == Power::Spent;  // on this batter
    pitcher.InitCheckBase();
    if (isPowerSpent) pitcher.m_iPitchingPower = Power::Spent;
}
