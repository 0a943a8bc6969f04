#pragma once
// The session with the game server: the login, requests, pushed notices, server errors and reconnection, and small
// operations on the stored login answer. It survives scene loads.
//
// A screen makes a request with a callback or in a routine:
//
//   ServerInfo::C2S_SendSession(request, {.apply = ApplyToModels,
//                                         .owner = this,
//                                         .show = [this](const RewardSlotEndAck& answer) { ShowChest(answer); },
//                                         .end = [this] { m_opening = false; }});
//
//   const auto answer = co_await ServerInfo::IC2S_Send(request, ApplyToModels);
//   if (!answer) co_return;  // the player has been told why
#include <deque>
#include <typeindex>

#include "Script/Framework/MonoSingleton.h"
#include "Script/Records/Enums.h"
#include "Script/Records/LoginRecord.h"
#include "Script/Records/Message.h"
#include "Script/Session/PlayerPrefsInfo.h"
#include "Script/Session/SessionPorts.h"

enum class eString : int32_t;
namespace ApiPacket {
struct ApiStateAck;
}
namespace Network {
class TcpNetworkClient;
struct RequestOutcome;
}  // namespace Network
namespace PacketData {
struct pd_Appearance;
struct pd_QuestResultData;
struct pd_RewardSlotData;
struct pd_ShopPackageItemInfo;
}  // namespace PacketData
namespace Tcp::Session::Common {
struct Disconnect;
}
namespace Tcp::Session::Game {
struct LoginInfo;
struct ReconnectAck;
struct RefreshAck;
}  // namespace Tcp::Session::Game

// What happens when a request ends. Each member may be left out.
template<class Ack> struct Reply {
    // Writes the answer into the models. Runs even when the owner is gone, so it must not touch the owner.
    std::function<void(const Ack&)> apply = {};
    Ref<Tracked> owner = {};                    // once it is gone, `show` and `end` are skipped
    std::function<void(const Ack&)> show = {};  // after `apply`
    std::function<void()> end = {};             // last and exactly once, also when no answer came
    // In place of `show` when the server refuses the request. The player has been told why.
    std::function<void(Network::PacketErrorCode)> refused = {};
};

class ServerInfo : public MonoSingleton<ServerInfo>, public LoginRecord {
public:
    using ConnectAck = Tcp::Session::Game::ConnectAck;
    using ReconnectAck = Tcp::Session::Game::ReconnectAck;
    using ChestSlot = std::shared_ptr<PacketData::pd_RewardSlotData>;

    // Keeps the wait overlay up while it lives.
    class WaitHold {
    public:
        WaitHold();
        ~WaitHold();
        WaitHold(const WaitHold&) = delete;

    private:
        Ref<ServerInfo> m_session;
    };

    static constexpr std::string_view DefaultServiceType = "Live";
    static constexpr int DefaultPingTimeout = 500;  // milliseconds

    // ---- requests. They wait out a reconnection, and the wait overlay is up until they end. One that is lost with the
    // connection is sent again if its class is a TcpRepeatableInvoke.

    // A failure is shown to the player; after a time-out he can have the request sent again.
    template<class R> static void C2S_SendSession(R request, Reply<typename R::Ack> reply = {}) {
        Request(std::make_shared<R>(std::move(request)), Untyped(std::move(reply)), OnFailure::Tell);
    }
    // The same as a routine, which gives none when the request failed, and when the session has ended since the answer
    // came. `apply` runs even if the routine is stopped.
    template<class R> static Routine<std::shared_ptr<typename R::Ack>>
    IC2S_Send(R request, std::function<void(const typename R::Ack&)> apply = {}) {
        const auto outcome =
            Request(std::make_shared<R>(std::move(request)), Untyped<typename R::Ack>({apply}), OnFailure::Tell);
        const std::shared_ptr<Record> answer = co_await outcome;
        co_return Instance()->m_ConnectAck ? std::static_pointer_cast<typename R::Ack>(answer) : nullptr;
    }
    // For requests that the player did not ask for: of their failures only a server's error is shown.
    template<class R> static void C2S_Send(R request, Reply<typename R::Ack> reply = {}) {
        Request(std::make_shared<R>(std::move(request)), Untyped(std::move(reply)), OnFailure::KeepQuiet);
    }
    template<std::derived_from<Network::TcpC2S> M> static void C2S_Send(M message) {  // one-way
        Post(std::make_shared<M>(std::move(message)));
    }

    // Renews those parts of the stored answer. None when it failed.
    Routine<std::shared_ptr<Tcp::Session::Game::RefreshAck>> ReqRefresh(std::vector<PacketData::eRefresh> refreshTyes);
    // Measures the relays of pvp_server_list; one that does not answer in time gets the time-out as its ping.
    Routine<> CheckPing(int timeoutMilliseconds = DefaultPingTimeout);
    Routine<std::optional<std::string>> Req_CreateRoom(PacketData::eGameMode gameMode);  // the room's id, or none
    Routine<bool> Req_JoinRoom(std::string roomIdx);  // false without an answer; a refusal is shown as a toast

    // ---- messages for the layers above
    //
    // Subscribers hear every notice that the server pushes, those of the club channel too, and the answers to the
    // session's own requests: ClubLobby, ClubLeagueRewardRequest, ClubLeagueInfoRequest, AchievementDataRequest,
    // DailyShopGet, WeeklyShopGet, and the channel's ClubChannelData. The stored answer is updated first.
    template<class M> void Subscribe(Callback<const M&> handler) {
        m_subscribers[typeid(M)].Add({handler.owner.Get(), handler.method,
                                      [handler](const Record& message) { handler(static_cast<const M&>(message)); }});
    }
    template<class M> void Subscribe(void (*handler)(const M&)) {  // for the life of the session
        Subscribe<M>({nullptr, m_subscriberNames.emplace_back(std::to_string(m_subscriberNames.size())), handler});
    }
    void Publish(const Record& message);

    Event<bool> OnAccountData;   // the models are to be filled from m_ConnectAck; true: at a login
    Event<> OnLogin;             // the models are filled; the login's further requests follow
    Event<int> OnQuestComplete;  // the quest's id
    Event<const ReconnectAck&> OnCompleteReconect;
    Event<std::exception_ptr> OnCompleteDisconnect;  // no reconnection follows; empty after an orderly disconnect
    Event<> OnNotiUniformAlram;
    Event<> OnWaitingChanged;  // see IsWaiting
    // For the relay session.
    Event<std::string_view> OnDisconnectAll;  // the relay's connection is to be closed, for this reason
    Event<> OnGroupNotFound;                  // after that: the server no longer knows the match's room
    Event<bool> OnDelaySyncError;             // true while the popup of a sync error is open

    void OnDisconnect(const Tcp::Session::Common::Disconnect& packet);  // tells the player why a server closed
    static void Show(SessionPopup popup);

    SessionPorts ports;

    // ---- the server's state, asked for before each login

    // Keeps trying while the player wants it to. Throws when the endpoint answers with an error.
    static Routine<ApiPacket::ApiStateAck> GetServerStateAsync();
    static bool ProcessServerState(const ApiPacket::ApiStateAck& ack);  // false: a notice that ends the game is shown

    std::string ServiceType{DefaultServiceType};  // "Local" and "IP" ask no load balancer
    std::string ServerURL;                        // "host:port"
    std::string loadbalancer;                     // the endpoint's address
    DateTime MaintenanceStartDate, MaintenanceEndDate;

    // ---- the connection

    // None when it failed; the failure then went to OnPacketError or OnCompleteDisconnect. Refused while one runs.
    Routine<std::shared_ptr<ConnectAck>> LoginToServer(std::string accesstoken, std::string id,
                                                       PacketData::LoginPlatform platform);
    // Opens the connection again after the game has closed it for a match. The routine ends when the attempt has begun;
    // postAction runs once the session is resumed.
    Routine<> Reconnect(Callback<> postAction);
    void Reload();  // loads the account anew, over a new connection to the same server
    static void Disconnect(const std::string& message);
    static void Disconnect(std::exception_ptr error);
    void Disconnect_Tcp();                               // ends the login
    static void DisconnectAll(std::string_view reason);  // the relay too
    // Shows the failure with the buttons Try again and Exit, as soon as the shared popup is free. False: the game
    // quits.
    static Routine<bool> AskUntilAnswered(std::string text);
    static void OnPacketError(const Network::PacketError& packet);
    void OnPause(bool pause);  // called when the app is paused and resumed

    static Network::TcpNetworkClient* ServerGame();  // none before the first login
    static bool CanSend();
    static constexpr double ConnectionLimitSeconds = 30;  // for which a routine waits until it can send
    static bool IsWaiting();                              // for a server: the wait overlay is up while this holds
    static DateTime ServerTime();
    static std::shared_ptr<Tcp::Session::Game::LoginInfo> GetLoginInfo();
    static std::string GetDeviceInfo();
    static std::string GetAdvertisingID();

    // ---- the stored login answer. Only the first of these may be called without one.

    bool Comparison_TutorialStep(eTutorialStep step) const;
    void Set_UserInfo(int nextLevel, int nextExp);  // level 0: no change
    void UpdateQuestInfo(const std::vector<std::shared_ptr<PacketData::pd_QuestResultData>>& results);
    void SavePackageInfo() const;  // remembers the highest league and level whose package has been offered
    std::vector<int32_t>& Get_LevelRewardedList();
    bool IsEnableReward_GrowthFundLevel();
    bool Check_ErrorCode(int errorCode) const;  // of a nickname change; any but 0 shows a toast

    // When too little is held, OnLack::OfferShop asks whether to go to the shop; `beforeShop` runs on a yes.
    enum class OnLack { Nothing, OfferShop };
    bool Check_EnoughMoney(eGoodsType type, double price, OnLack onLack, Callback<> beforeShop = {});
    bool Check_EnoughPromotion(eEventTokenType type, double price, OnLack onLack, Callback<> beforeShop = {});
    void Popup_EnoughMoney(eGoodsType type, Callback<> beforeShop = {});

    ChestSlot Get_ProgressBox() const;              // the chest that is unlocking now
    ChestSlot Get_EnableRewardBoxOpen() const;      // the one that has been ready longest
    ChestSlot Get_QueuedBox(int queueOrder) const;  // 0: the next to unlock
    static int BoxTimeCompare(const PacketData::pd_RewardSlotData& first, const PacketData::pd_RewardSlotData& second);

    PlayerPrefsInfo::NewItem& NewItem();
    void Add_NotiApperance(const std::vector<std::shared_ptr<PacketData::pd_Appearance>>& appearances);
    void Add_NotiEmoji(const std::vector<int32_t>& ids);

    void SetFacebookName(const std::string& name);
    Routine<> CoChangeFacebookName(std::string name);
    Routine<> CoRevokeFacebook(std::string platformId);
    void SetFacebookIcon();

    DateTime JoinDate, FirstPurchaseDate;
    // After a reconnection: the packages that were on offer before it.
    std::vector<std::shared_ptr<PacketData::pd_ShopPackageItemInfo>> prev_package_infos;
    bool StartInApp = false;              // a purchase is under way
    bool MayBeBehind = false;             // the server may have done something that this client hasn't heard of
    int MyHighTire_BeforeInGamePlay = 0;  // unused: SeasonInfo keeps it
    int EndGameGetBoxID = 0;              // the chest slot won in the last match

    void OnInitialize() override;
    void OnAppPause(bool paused) override { OnPause(paused); }

private:
    enum class OnFailure { Tell, KeepQuiet };
    struct PendingRequest;

    template<class Ack> static Reply<Record> Untyped(Reply<Ack> reply) {
        const auto untyped = [](std::function<void(const Ack&)> typed) -> std::function<void(const Record&)> {
            if (!typed) return nullptr;
            return [typed = std::move(typed)](const Record& answer) { typed(static_cast<const Ack&>(answer)); };
        };
        return {untyped(std::move(reply.apply)), reply.owner, untyped(std::move(reply.show)), std::move(reply.end),
                std::move(reply.refused)};
    }

    // ServerInfo_Requests.cpp
    static Answer<std::shared_ptr<Record>> Request(std::shared_ptr<Network::ITcpInvoke> request, Reply<Record> reply,
                                                   OnFailure onFailure);
    static void Post(std::shared_ptr<Network::TcpC2S> message);
    void SendRequest(std::shared_ptr<PendingRequest> pending);
    void OnRequestEnd(std::shared_ptr<PendingRequest> pending, const Network::RequestOutcome& outcome);
    Routine<> OfferResend(std::shared_ptr<PendingRequest> pending);

    // ServerInfo_Login.cpp
    Routine<> Login(std::string accesstoken, std::string id, PacketData::LoginPlatform platform);
    Routine<> LoadClub(Tcp::Club::JoinType joinType);
    template<class R> Routine<std::shared_ptr<typename R::Ack>> Fetch();
    void SetServerTime(DateTime answered, double askedAt);
    Routine<> RefreshTable(std::vector<PacketData::eRefreshData> prevList,
                           std::vector<PacketData::eRefreshData> nextList);
    void OnLoginFailed(std::exception_ptr error);
    void Reopen(Callback<> postAction, std::shared_ptr<WaitHold> overlay);
    void OnReconnecting();
    void OnReconnected();
    Routine<> OnReconnectedAsync();
    Routine<> Resume();
    void ProcessReconnect(const ReconnectAck& reconnectAck);
    void OnResumeFailed(std::exception_ptr error);
    void EndReconnection();

    // ServerInfo_Notices.cpp
    void InitHandler();
    template<class M> void Forward(std::function<void(const M&)> first = {});
    void OnClubKick(const Record& notice);
    void OnDisconnected(bool requested, const std::string& reason, std::exception_ptr error);
    void ShowMaintenance() const;

    // ServerInfo.cpp
    enum class Choice { Ok, Cancel, NotShown };  // NotShown: it was refused, or another popup took its place
    Network::TcpNetworkClient& Client();         // made on first use
    static void Toast(eString text);
    static Answer<Choice> AskToRetry(std::string text);  // Cancel has ended the game

    Ref<Network::TcpNetworkClient> m_serverGame;
    std::unordered_map<std::type_index, Event<const Record&>> m_subscribers;
    std::deque<std::string> m_subscriberNames;  // an Event tells handlers without an owner apart by their names
    int m_waitHolds = 0;
    std::weak_ptr<WaitHold> m_login;                // lives while LoginToServer runs
    std::shared_ptr<WaitHold> m_reconnection;       // from the loss to the end of the resume
    std::optional<Callback<>> reconnectPostAction;  // set while a reconnection runs that the game asked for
    RoutineHandle m_resume;
    std::optional<PlayerPrefsInfo::NewItem> mNewItem;

public:
    // Not called by the game itself.
    static void GetServerState(Callback<const ApiPacket::ApiStateAck&> onState);
    bool Get_IsQueueBox(int slotIdn) const;
};

extern template class MonoSingleton<ServerInfo>;
