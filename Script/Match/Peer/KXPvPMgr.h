#pragma once
// The client's side of a match over the relay: the way in and out, the connection and its room, the other client's
// messages, and what happens when either player drops out. In a match without a relay it stays as it is made.
//
// Panels read `Facts` and give orders through the port (PeerOrders.h); they call nothing here.
#include "Script/Framework/MatchEnums.h"
#include "Script/Game.h"
#include "Script/Match/Action/DefenderRecords.h"
#include "Script/Match/Peer/PanelFacts.h"
#include "Script/Match/Peer/PeerInbox.h"
#include "Script/Records/Enums.h"

class ServerInfo;
namespace Network {
class TcpNetworkClient;
class TcpNetworkGroup;
struct ITcpInvoke;
}  // namespace Network
namespace PacketData {
struct ServerConnectInfo;
}
namespace Tcp::Session::Game {
struct S2C_EnterGame;
}
namespace Tcp::PVP {
struct C2C_CurrentGameStep;
struct C2C_Emoji;
struct C2C_FriendlyPvPAbstaining;
struct C2C_Ping;
struct JoinAck;
struct S2C_Delay;
struct S2C_GameContinueInfo;
struct S2C_InplayReady;
struct S2C_OpponentGiveup;
struct S2C_PlayerChangeResponse;
struct S2C_PlayerDelayGame;
struct S2C_Shutdown;
}  // namespace Tcp::PVP

class KXPvPMgr : public Tracked {
public:
    struct KXCatchedAction {  // what the other client's fielder does with the ball
        int64_t iPlayerSeqID = 0;
        bool bIsNoIdle = false, bIsNoThrowToHold = false;
        CheckAIResultToCatchedAction pCatchedAction;
    };
    struct KxThrowInfo {  // a throw of the other client's fielder
        int64_t iPlayerSeqID = 0;
        eStateToDefender eDefender{};  // the motion
        int iDelayTic = 0;             // until the motion begins
        bool bError = false;
        ThrowActionInfo pThrowInfo;
        int64_t iSyncTic = 0;  // ticks that the message was under way
    };
    enum class Entry { New, Restart };  // Restart: a login has found the match still running

    static KXPvPMgr* Instance() { return &Runtime::Current().Service<KXPvPMgr>(); }
    static void ConnectSession(ServerInfo& session);

    // ---- the way in and out: KXPvPMgr_Entry.cpp
    // Joins the room, builds the teams and goes to the match's scene. A failure is shown to the player, whose
    // confirmation leads back.
    void Rejoin(std::shared_ptr<PacketData::ServerConnectInfo> connectInfo);
    Routine<> EnterGame(std::shared_ptr<PacketData::ServerConnectInfo> connectInfo, Entry entry);
    void InGameEnter();  // the match has begun: the room's messages are handled from now on
    // Reports the end with the last snapshot. The answer goes into Facts.pEndGame, and then `answered` runs. If the
    // connection is lost before that, the relay decides whether the match has ended or goes on from its record.
    void SendEndGame(PacketData::GameGiveupType type, Callback<> answered);
    void GoOutGame();  // closes the relay's connection, resumes the game session and returns to the lobby

    Event<> OnEnterGame;  // the server has found a match; the search is over
    Event<> OnGoOutGame;  // before the session is resumed; also when the entry has failed

    // ---- the connection: KXPvPMgr.cpp
    bool IsConnected() const;
    bool IsReadyToSend() const { return GroupPVP && IsConnected(); }
    bool IsEnding() const { return m_ending.has_value(); }                // the end has been reported
    Network::TcpNetworkClient* RelayClient() const { return ServerPVP; }  // for the developer console; or none
    int GetPing() const;        // the round trip in milliseconds; it grows while an answer is overdue
    float GetPingTime() const;  // the last measured round trip in seconds, at most 0.3
    // A request to the room. Nothing is sent while the teams' senders are silent, and a failure runs no handler.
    template<class R> void C2S_Send(R request, std::function<void(std::shared_ptr<const typename R::Ack>)> answered) {
        Request(std::make_shared<R>(std::move(request)), [answered](const std::shared_ptr<Record>& answer) {
            answered(std::static_pointer_cast<typename R::Ack>(answer));
        });
    }
    static void FlushTeams();
    void SendCurrentStep(eGameStep step);
    void SendInplayReady();
    bool PingCehck = true;  // a developer's switch; the session does not read it
    void TogglePingCheck() { PingCehck = !PingCehck; }

    // ---- what the other client has decided
    template<class M> void SetReceiver(Callback<const M&> receiver) { m_inbox.SetReceiver(std::move(receiver)); }
    bool HasOpponentEndedPlay() const { return m_hasOpponentEndedPlay; }  // since the last meeting
    void ReSetActions();                                                  // forgets all receivers and kept plays
    void ResetKeptPlays();                                                // before each pitch
    void OnTick();  // before the match's tick, also while that is paused

    // ---- delays: KXPvPMgr_Delay.cpp
    void OnPause(bool pause);  // the app is paused or resumed
    bool IsOpponentDelay() const { return m_bOtherDelay; }

    PanelFacts Facts;
    std::shared_ptr<Network::TcpNetworkGroup> GroupPVP;  // the room; none before the join and while reconnecting
    bool IsRestart = false;
    bool m_bOtherDelay = false;       // the opponent has dropped out
    bool m_bDelay = false;            // this side's connection is late
    bool m_bReStartWait = false;      // and that is only because the match was entered anew
    bool bPause = false;              // the relay was told of an app pause and has not sent its record yet
    std::optional<int> m_windUpTick;  // of the match's timer: a player has released his pitch, and the wind-up is due
    std::vector<KXCatchedAction> m_listKxCathedInfo;  // not yet carried out here
    std::vector<KxThrowInfo> m_listKxThrowInfo;

private:
    struct Ending {
        PacketData::GameGiveupType type;
        Callback<> answered;
        bool isAsked = false;  // the request is on its way, or with the relay
    };

    // KXPvPMgr.cpp
    void Request(std::shared_ptr<Network::ITcpInvoke> request,
                 std::function<void(const std::shared_ptr<Record>&)> answered);
    Routine<std::shared_ptr<Tcp::PVP::JoinAck>> InitGroup(Tcp::PVP::PVPJoinType joinType);
    void InitHandler();
    template<auto Handler, class M> void Handle();
    template<class... M> void PassToInbox();
    void Disconnect(const std::string& message);
    static bool IsMatchRunning();  // its steps run, and it has not ended
    void OnCurrentGameStep(const Tcp::PVP::C2C_CurrentGameStep& message);
    void OnEmoji(const Tcp::PVP::C2C_Emoji& message);
    void OnPing(const Tcp::PVP::C2C_Ping& message);
    void OnBettingPointNotify(const Tcp::PVP::S2C_BettingPointNotify& notice);

    // KXPvPMgr_Entry.cpp
    void OnEnterGameHandler(const Tcp::Session::Game::S2C_EnterGame& notice);
    Routine<std::shared_ptr<Tcp::PVP::JoinAck>> Init(std::string url, std::string& phase);
    Routine<> ReportEntryFailure(std::exception_ptr error, std::string phase);
    void RequestEndGame();
    void OnSessionResumed();

    // KXPvPMgr_Delay.cpp
    void SetDelay();
    void SetDelaySyncError(bool pause);
    static void Hold();
    void OnDelay(const Tcp::PVP::S2C_Delay& notice);
    void OnOpponentGone();
    void OnPlayerDelayGame(const Tcp::PVP::S2C_PlayerDelayGame& notice);
    void OnDisconnected(bool requested, const std::string& reason);
    Routine<> ReportLostRelay(std::string reason);
    void OfferReconnection(std::string text);
    void ReconnectRelay();
    Routine<> OnReconnectedAsync();
    void OnShutdown(const Tcp::PVP::S2C_Shutdown& notice);
    void OnGroupNotFound();
    void OnOpponentGiveup(const Tcp::PVP::S2C_OpponentGiveup& notice);
    void OnFriendlyPvPAbstaining(const Tcp::PVP::C2C_FriendlyPvPAbstaining& message);
    void EndFriendlyMatch(std::string text, std::string button, PacketData::GameGiveupType type);

    // KXPvPMgr_Record.cpp
    void OnInplayReady(const Tcp::PVP::S2C_InplayReady& notice);
    void GameContinueInfoHandler(const Tcp::PVP::S2C_GameContinueInfo& record);
    void OnPlayerChangeResponse(const Tcp::PVP::S2C_PlayerChangeResponse& response);
    void UndoCrossedOrders() const;
    void TakeBackEnd();

    Ref<Network::TcpNetworkClient> ServerPVP;
    int64_t m_roomIdx = 0;
    int m_ballsAtMeeting = 0;  // in the count, when the two clients last waited for each other before a pitch
    PeerInbox m_inbox;
    bool sendEnterGame = false;  // an entry is under way
    bool m_bSelfDelay = false;   // the relay has reported this client as delayed
    bool bGiveUp = false;        // the match is ending because the opponent gave up
    bool m_isLeaving = false;
    bool m_hasOpponentEndedPlay = false;
    std::optional<Ending> m_ending;
    std::shared_ptr<void> m_reconnectOverlay;
};
