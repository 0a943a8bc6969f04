// The way into a match over the relay, and out of it.
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/VexorLeague.h"
#include "Script/ClientGameData/VexorLeagueLineUp.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Framework/EncryptedPlayerPrefs.h"
#include "Script/Framework/Ids/eString.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Peer/KXPvPMgr.h"
#include "Script/Match/Peer/MatchPreparation.h"
#include "Script/Match/Peer/MatchRecord.h"
#include "Script/Match/Peer/RelayReports.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Network/Messages/Matches.h"
#include "Script/Network/Messages/Relay.h"
#include "Script/Network/TcpNetworkGroup.h"
#include "Script/Platform/Analytics/Analytics.h"
#include "Script/Records/Account.h"
#include "Script/Records/Common.h"
#include "Script/Records/Teams.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "Script/Session/KXUtil_Exit.h"
#include "Script/Session/ServerInfo.h"

using namespace Network;
using namespace Tcp::PVP;
using ClientGameData::Model;
using Tcp::Session::Game::VexorLeagueLobby;

namespace {

// Lives on the relay client's object and gives the manager its ticks and the app's pauses.
class RelayDriver : public Component {
public:
    void OnTick() override { KXPvPMgr::Instance()->OnTick(); }
    void OnAppPause(bool paused) override { KXPvPMgr::Instance()->OnPause(paused); }
    int Order() const override { return -30; }  // after the client, before the match
};

void ConnectRelay(ServerInfo& session) { KXPvPMgr::ConnectSession(session); }

void GoToLobby() { Single::Scene()->GoTo(eSceneType::Lobby); }

}  // namespace

SESSION_SETUP(ConnectRelay)

void KXPvPMgr::ConnectSession(ServerInfo& session) {
    KXPvPMgr* relay = Instance();
    session.Subscribe(Call<&KXPvPMgr::OnEnterGameHandler>(relay));
    session.OnDisconnectAll.Add(
        {relay, "OnDisconnectAll", [relay](std::string_view reason) { relay->Disconnect(std::string(reason)); }});
    session.OnGroupNotFound.Add(Call<&KXPvPMgr::OnGroupNotFound>(relay));
    session.OnDelaySyncError.Add(Call<&KXPvPMgr::SetDelaySyncError>(relay));
}

// ---- in

void KXPvPMgr::OnEnterGameHandler(const Tcp::Session::Game::S2C_EnterGame& notice) {
    if (sendEnterGame || !notice.pvp_server_connect_info) return;
    ServerInfo::Disconnect("인게임 시작");
    Single::Sound()->PlayOneShotSoundEffect(eSoundID::Soundeffect_match_success_01, Vec3{});
    OnEnterGame.Raise();
    ServerInfo::Instance()->Start(EnterGame(notice.pvp_server_connect_info, Entry::New));
}

void KXPvPMgr::Rejoin(std::shared_ptr<ServerConnectInfo> connectInfo) {
    ServerInfo::Instance()->Start(EnterGame(std::move(connectInfo), Entry::Restart));
}

Routine<> KXPvPMgr::EnterGame(std::shared_ptr<ServerConnectInfo> connectInfo, Entry entry) {
    Disconnect("Init");
    ReSetActions();
    sendEnterGame = true;
    m_roomIdx = connectInfo->game_group_idx;
    m_ending.reset();
    Facts.pEndGame.reset();
    m_bOtherDelay = m_isLeaving = false;
    IsRestart = m_bReStartWait = m_bSelfDelay = m_bDelay = entry == Entry::Restart;

    std::string phase = "PVP";
    std::exception_ptr error;
    try {
        const auto answer = co_await Init(connectInfo->url, phase);
        if (entry == Entry::Restart) ServerInfo::Disconnect("EnterGame");
        MatchPreparation::Prepare(*answer, m_roomIdx);
        RelayReports::OnEntry();
        Single::Scene()->GoTo(eSceneType::InGame);
    } catch (const std::exception&) {
        error = std::current_exception();
    }
    sendEnterGame = false;
    if (error) co_await ReportEntryFailure(error, phase);
}

Routine<std::shared_ptr<JoinAck>> KXPvPMgr::Init(std::string url, std::string& phase) {
    const ServerInfo::WaitHold overlay;
    ServerPVP = TcpNetworkClient::CreateInstance();
    ServerPVP->Object().Add<RelayDriver>();

    Tcp::Session::PVP::Connect handshake;
    handshake.account_idx = ServerPVP->SessionKey = ServerInfo::ServerGame()->SessionKey;
    handshake.access_token = ServerPVP->AccessToken = ServerInfo::ServerGame()->AccessToken;
    handshake.login_info = ServerInfo::GetLoginInfo();
    handshake.is_debugging = ServerPVP->IsDebugging;
    handshake.room_idx = m_roomIdx;
    const auto connected = co_await ServerPVP->Init("ServerPVP", url, handshake);
    ServerPVP->IsDebugging = connected->is_debugging;
    // The client hands over nothing behind a notice until it has handlers; the room holds its own messages.
    InitHandler();

    Platform::Analytics::SetMetaData("PVPRoom", m_roomIdx);
    phase = "PVPGroup";
    const auto answer = co_await InitGroup(IsRestart ? PVPJoinType::Restart : PVPJoinType::Init);
    if (IsRestart && answer->game_mode == eGameMode::VexorLeague) {
        const auto lobby = co_await ServerInfo::ServerGame()->InvokeAsync(VexorLeagueLobby());
        Model<ClientGameData::VexorLeagueLineUp>().SetData(*lobby);
    }
    co_return answer;
}

Routine<> KXPvPMgr::ReportEntryFailure(std::exception_ptr error, std::string phase) {
    const std::string message = ErrorAs(error)->what();
    const bool timedOut = ErrorAs<TimeoutException>(error) != nullptr;
    Disconnect(phase + " " + (timedOut ? "Timeout" : message));
    const auto* refusal = ErrorAs<PacketHandleException>(error);
    // That the room is gone is told only to who plays in it, and ends the session of everybody else without a word.
    const bool isRoomGone = refusal && refusal->GetPacketError()->error_type == PacketErrorType::NotFoundGroup;
    if (refusal && !isRoomGone) co_return ServerInfo::OnPacketError(*refusal->GetPacketError());

    std::string text = Extensions::Get(eString::Common_Network_PVPConnectFailed);
    if (isRoomGone) {
        text = Extensions::Get(eString::Common_Network_NotFoundGroup);
    } else if (timedOut) {
        text = Extensions::Get(eString::Common_Network_ConnectTimedOutAndReconnect);
    } else if (ErrorAs<SocketException>(error) || ErrorAs<TaskCanceledException>(error)) {
        if (!ServerInfo::ProcessServerState(co_await ServerInfo::GetServerStateAsync())) co_return;
        text += "\n" + message;
    } else {
        LogException(*ErrorAs(error));
        text += "\n\n" + message;
    }
    ServerInfo::Show({.kind = SessionPopup::Kind::ForcedError,
                      .title = Extensions::Get(eString::Common_Network_Alert_Title),
                      .text = text,
                      .ok = [this] { GoOutGame(); }});
}

void KXPvPMgr::InGameEnter() {
    bPause = bGiveUp = false;
    if (!IsReadyToSend()) return;
    GroupPVP->Send(C2S_ReadyGame());
    GroupPVP->SetHandlePaused(false);
}

// ---- out

void KXPvPMgr::SendEndGame(GameGiveupType type, Callback<> answered) {
    if (Facts.pEndGame) return answered();
    if (IsEnding()) {
        m_ending->answered = std::move(answered);
    } else {
        m_ending = Ending{type, std::move(answered)};
        RequestEndGame();
    }
}

void KXPvPMgr::RequestEndGame() {
    if (!IsReadyToSend() || std::exchange(m_ending->isAsked, true)) return;
    FlushTeams();
    C2S_PlayDebugInfo snapshot = MatchRecord::GetDebugInfo(0);
    snapshot.IsEndGame = true;
    GroupPVP->Send(snapshot);

    auto request = std::make_shared<EndGame>();
    request->giveup_type = m_ending->type;
    GroupPVP->Invoke(request, [this](const RequestOutcome& outcome) {
        if (!m_ending || !ServerPVP) return;
        m_ending->isAsked = false;
        if (ErrorAs<TimeoutException>(outcome.error)) return RequestEndGame();
        if (!outcome.answer) return;
        ServerPVP->IsFinish = true;
        Facts.pEndGame = std::static_pointer_cast<EndGameAck>(outcome.answer);
        Facts.SetPvPWait(false);
        RelayReports::OnResult(*Facts.pEndGame);
        const Callback<> answered = m_ending->answered;  // a copy: it may leave the match
        answered();
    });
}

void KXPvPMgr::GoOutGame() {
    if (std::exchange(m_isLeaving, true)) return;
    bGiveUp = false;
    Platform::Analytics::CustomEvent("GameEnd");  // unless the match has been reported with its result
    KXGamePlayData& match = *Single::GameInfo();
    if (std::exchange(match.FriendlyMode, false)) EncryptedPlayerPrefs::DeleteKey(MatchPreparation::FriendlyKey());
    match.m_bInGame = false;
    Disconnect("QuitGroup");
    ReSetActions();
    m_ending.reset();
    m_bOtherDelay = m_bDelay = m_bSelfDelay = IsRestart = false;
    OnGoOutGame.Raise();
    if (!ServerInfo::ServerGame()) return KXUtil::MoveToLogin();
    if (!Facts.pEndGame) ServerInfo::Instance()->MayBeBehind = true;  // the result has been missed
    ServerInfo::Instance()->Start(ServerInfo::Instance()->Reconnect(Call<&KXPvPMgr::OnSessionResumed>(this)));
}

void KXPvPMgr::OnSessionResumed() {
    if (sendEnterGame || ServerPVP) return;  // the server has offered the match again
    if (!Single::Scene()->IsCurrentScene(eSceneType::InGame) ||
        Single::GameInfo()->m_eGameMode != eGameMode::VexorLeague)
        return GoToLobby();
    ServerInfo::C2S_SendSession(VexorLeagueLobby(), {.apply =
                                                         [](const auto& lobby) {
                                                             Model<ClientGameData::VexorLeague>().SetLobbyAck(
                                                                 std::make_shared<VexorLeagueLobby::Ack>(lobby));
                                                         },
                                                     .end = GoToLobby});
}
