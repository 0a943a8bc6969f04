// What happens when either player is late, pauses, loses his connection or gives up.
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Framework/GameEvents.h"
#include "Script/Framework/Ids/eString.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Peer/KXPvPMgr.h"
#include "Script/Match/Peer/MatchRecord.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Match/Step/KXPvPPlay.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Network/Messages/Peer.h"
#include "Script/Network/Messages/Relay.h"
#include "Script/Network/TcpNetworkGroup.h"
#include "Script/Platform/Analytics/Analytics.h"
#include "Script/Records/GameConfig.h"
#include "Script/Session/KXUtil_Exit.h"
#include "Script/Session/ServerInfo.h"

using namespace Network;
using namespace Tcp::PVP;

namespace {

bool IsAway(pe_Delay state) {
    return state == pe_Delay::Delay || state == pe_Delay::Reconnecting || state == pe_Delay::Disconnected;
}

void ShowAlert(std::string text, std::function<void()> confirmed) {
    KXPvPMgr::Instance()->Facts.SetPvPWait(false);  // nobody waits for a match that has ended
    ServerInfo::Show({.kind = SessionPopup::Kind::ForcedError,
                      .title = Extensions::Get(eString::Common_Network_Alert_Title),
                      .text = std::move(text),
                      .ok = std::move(confirmed)});
}

void ShowWaitingSync() {
    KXPvPMgr::Instance()->Facts.SetPvPWait(true, Extensions::Get(eString::Common_Network_WaitingSync),
                                           ePvPWaitType::MyTimeOut);
}

}  // namespace

// ---- this client is late

void KXPvPMgr::SetDelay() {
    const bool isLate = m_bSelfDelay || (ServerPVP && ServerPVP->IsDelay());
    if (std::exchange(m_bDelay, isLate) == isLate) return;
    m_bReStartWait = false;
    if (!IsMatchRunning()) return;
    OnIndicatorEvent event;
    event.IsIndicator = isLate;
    EventManager::Instance().TriggerEvent(event);
    if (isLate) {
        Platform::Analytics::CustomEvent("GameEnd", "user_disconnect");
        ShowWaitingSync();
    } else if (Facts.eWait == ePvPWaitType::MyTimeOut && !Single::GameStep()->IsCurrentStep(eGameStep::TimeOutWait)) {
        Facts.SetPvPWait(false);
    }
}

void KXPvPMgr::SetDelaySyncError(bool pause) {
    m_bSelfDelay = pause;
    OnPause(pause);
    SetDelay();
}

// Stops the match until the relay's record sets it going again.
void KXPvPMgr::Hold() {
    if (!IsMatchRunning()) return;
    Instance()->m_inbox.DropWaiting();
    if (!Single::GameStep()->IsCurrentStep(eGameStep::TimeOutWait))
        Single::GameStep()->ChangeStepToDirect(eGameStep::TimeOutWait);
    ShowWaitingSync();
}

void KXPvPMgr::OnPause(bool pause) {
    if (!IsMatchRunning()) return;
    if (!pause && ServerPVP && ServerPVP->IsFinish) {  // the relay has ended the match, and it still runs here
        return ShowAlert(Extensions::Get(eString::Common_Network_ReStartGame), [this] {
            Hold();
            Disconnect("IsFinish has true");
            Single::GameInfo()->m_bInGame = false;
            KXUtil::MoveToLogin();
        });
    }
    if (!IsReadyToSend() || IsEnding()) return;
    C2S_Delay notice;
    notice.delay = pause;
    GroupPVP->Send(notice);
    bPause = true;
}

void KXPvPMgr::OnDelay(const S2C_Delay& notice) {
    const bool isAway = IsAway(notice.delay_type);
    if (!Single::Login()->IsThatMe(notice.account_idx)) {
        if (std::exchange(m_bOtherDelay, isAway) == isAway) return;
        if (isAway) return OnOpponentGone();
        Facts.opponentAway.reset();
        return;
    }
    if (isAway || notice.delay_type == pe_Delay::Wait) Hold();
    if (notice.delay_type == pe_Delay::Wait) return;
    m_bSelfDelay = isAway;
    SetDelay();
}

// ---- the opponent is away

void KXPvPMgr::OnOpponentGone() {
    if (!IsMatchRunning() || IsEnding() || bGiveUp) return;
    FlushTeams();  // before a match that waits for him is held, and forgets them
    m_inbox.DropWaiting();
    KXPvPPlay_CheckChangeGameMode::OnOpponentGone();
}

void KXPvPMgr::OnPlayerDelayGame(const S2C_PlayerDelayGame& notice) {
    constexpr int Second = 1000;  // milliseconds
    if (!IsMatchRunning() || Single::GameInfo()->m_eGameMode != eGameMode::VexorLeague) return;
    if (Single::GameStep()->IsCurrentStep({eGameStep::InPlayReady, eGameStep::ChangeEvent})) Hold();
    if (!Single::GameStep()->IsCurrentStep(eGameStep::TimeOutWait)) return;
    Facts.SetPvPWait(false);
    Facts.opponentAway = {notice.current_delay_ms / Second,
                          notice.current_delay_ms > GameConfig::VexorLeagueDelayTimeoutMS() - Second};
}

// ---- the connection is lost

// A drop during a match counts as requested: the player decides what follows. After any other the client has tried in
// vain to reconnect.
void KXPvPMgr::OnDisconnected(bool requested, const std::string& reason) {
    GroupPVP.reset();
    m_reconnectOverlay.reset();
    if (sendEnterGame) return;                 // the entry reports its own failures
    if (IsEnding() && Facts.pEndGame) return;  // the relay has closed a finished room behind the result screen
    bGiveUp = false;  // the next popup replaces the one that tells of it, and the relay's record brings that back
    SetDelay();
    Hold();
    if (requested) return OfferReconnection(Extensions::Get(eString::Common_Network_SyncError));
    ServerPVP->Start(ReportLostRelay(reason));
}

Routine<> KXPvPMgr::ReportLostRelay(std::string reason) {
    if (ServerInfo::ProcessServerState(co_await ServerInfo::GetServerStateAsync()))
        OfferReconnection(Extensions::Get(eString::Common_Network_ServerDisconnected) + "\n\n" + reason);
}

void KXPvPMgr::OfferReconnection(std::string text) {
    Facts.SetPvPWait(false);  // nothing is under way before he answers
    ServerInfo::Show({.kind = SessionPopup::Kind::ForcedError,
                      .title = Extensions::Get(eString::Common_Network_Alert_Title),
                      .text = std::move(text),
                      .ok = [this] { ReconnectRelay(); },
                      .cancel = KXUtil::Quit,
                      .okText = Extensions::Get(eString::Mode_Full_Bottom_BT_Retry),
                      .cancelText = Extensions::Get(eString::Common_BT_Exit)});
}

void KXPvPMgr::ReconnectRelay() {
    if (!ServerPVP || !ServerPVP->IsClosed()) return;
    Hold();
    m_reconnectOverlay = std::make_shared<ServerInfo::WaitHold>();
    ServerPVP->InitInternal("PVP", std::string(ServerPVP->URL()));
    InitHandler();
    ServerPVP->SetReconnecting();
}

Routine<> KXPvPMgr::OnReconnectedAsync() {
    const std::string toast = Extensions::Get(eString::Common_Network_ServerReconnecting);
    ServerInfo::Show({.text = toast});
    Tcp::Session::PVP::Reconnect handshake;
    handshake.account_idx = ServerPVP->SessionKey;
    handshake.access_token = ServerPVP->AccessToken;
    handshake.login_info = ServerInfo::GetLoginInfo();
    handshake.game_group_idx = m_roomIdx;
    try {
        co_await ServerPVP->InvokeHandshake(handshake);
        ServerPVP->CompleteHandshake();
        const auto answer = co_await InitGroup(PVPJoinType::Reconnect);
        if (IsMatchRunning()) MatchRecord::NoteMissedSubstitutions(*answer);
    } catch (const PacketHandleException& refusal) {
        m_reconnectOverlay.reset();
        co_return ServerInfo::OnPacketError(*refusal.GetPacketError());
    } catch (const std::exception& error) {
        // The drop brings the popup back, unless the client is trying again by itself.
        if (IsConnected()) ServerPVP->Disconnect(error.what());
        co_return;
    }
    m_reconnectOverlay.reset();
    if (const auto& close = ServerInfo::Instance()->ports.CloseToast) close(toast);  // it lies over the strike zone
    Facts.substitutionRequest = PanelFacts::SubstitutionRequest::None;
    // Any other end may have been lost with the link: the relay says whether it stands.
    if (IsEnding() && m_ending->type != GameGiveupType::None) RequestEndGame();
    // While the match's scene still loads, InGameEnter lets the messages through.
    if (IsEnding() || IsMatchRunning()) GroupPVP->SetHandlePaused(false);
}

// ---- the match ends early

void KXPvPMgr::OnShutdown(const S2C_Shutdown& notice) {
    const bool isTold = bGiveUp || Facts.pEndGame;
    Disconnect("[S2C_ShutdownHandler] " + notice.reason);
    if (isTold || (!IsMatchRunning() && !IsEnding())) return;
    ShowAlert(KFSLocalization::Get(notice.is_lost ? "Versus_LostByDispute" : "Versus_CalledOff"),
              [this] { GoOutGame(); });
}

void KXPvPMgr::OnGroupNotFound() {
    const bool awaitsResult = IsEnding() && !Facts.pEndGame;
    if (!IsMatchRunning() && !awaitsResult) return;
    ShowAlert(Extensions::Get(eString::Common_Network_NotFoundGroup), [this] { GoOutGame(); });
}

void KXPvPMgr::OnOpponentGiveup(const S2C_OpponentGiveup&) {
    constexpr float NoticeSeconds = 3;
    if (!IsMatchRunning() || IsEnding() || std::exchange(bGiveUp, true)) return;
    Hold();
    Facts.SetPvPWait(false);
    Facts.opponentAway.reset();
    Facts.opponentGaveUp = true;
    KXPvPPlay_TimeOutWait::EndGameAfter(NoticeSeconds);
}

void KXPvPMgr::OnFriendlyPvPAbstaining(const C2C_FriendlyPvPAbstaining&) {
    if (!IsMatchRunning() || IsEnding()) return;
    EndFriendlyMatch(
        Format(Extensions::Get(eString::FriendlyMatch_Ingame_Giveup_Confirm), Single::Login()->OpponentTeamName),
        Extensions::Get(eString::Common_Info_GiveupWin), GameGiveupType::Giveup);
}

// A friendly match that ends early has no result screen: a popup says why, and leads to the lobby.
void KXPvPMgr::EndFriendlyMatch(std::string text, std::string button, GameGiveupType type) {
    if (std::exchange(bGiveUp, true)) return;
    Facts.opponentAway.reset();
    Single::Engine()->Pause(true, ePauseReason::Notice);
    ServerInfo::Show({.kind = SessionPopup::Kind::ForcedError,
                      .text = std::move(text),
                      .ok = [this, type] { SendEndGame(type, Call<&KXPvPMgr::GoOutGame>(this)); },
                      .okText = std::move(button)});
}
