#pragma once
// The game's end of one connection, to the game server or to the relay. It writes messages in the order in which they
// were sent, one request at a time: nothing but keep-alives leaves while an answer is outstanding. Once a tick it hands
// what has arrived to the waiting request, to a group or to a handler. All of it runs on the game's thread.
//
// Every request ends exactly once, and never inside the call that made it: with its answer, with the server's error, at
// its time limit, or when the connection is lost.
#include <deque>

#include "Script/Network/MessageHandlers.h"
#include "Script/Network/NetworkErrors.h"
#include "Script/Network/TcpFrame.h"

namespace engine {
class Link;
}

namespace Network {

class TcpClientProtocol;
class TcpNetworkGroup;

struct TcpNetworkClientOptions {  // times in seconds
    double ConnectTimeout = 10;
    double ServerDelay = 5;     // of silence, after which the server counts as late
    double ServerTimeout = 10;  // of silence, after which the connection is dropped; also the short limit of an answer
    double LongTimeout = 30;    // the limit of all other answers
    double PingInterval = 1;
    std::optional<double> PingWarning = 1;  // a round trip from which on a warning is logged
    int ReconnectCount = 3;                 // reconnections in a row that may break again before their handshake
    double ReconnectInterval = 2;           // between those
    bool UsePong = true;                    // keep-alives are answered, and their round trip is measured
};

// What all clients of one running game share.
struct TcpClientCommon {
    static TcpClientCommon& Instance() { return Runtime::Current().Service<TcpClientCommon>(); }

    int64_t C2S_ID = 0;                  // the last message number given out
    bool PacketEncrypt = false;          // set from the server's state
    std::string trustFile;               // PEM certificates that are trusted besides the system's
    std::function<bool()> IsInPvPMatch;  // while it holds, a lost connection is reported and not reconnected
};

// How a request ended: exactly one of the two is set.
struct RequestOutcome {
    std::shared_ptr<Record> answer;  // of the request's answer class
    std::exception_ptr error;        // a PacketHandleException, or one of NetworkErrors.h
};

enum class AnswerLimit { Short, Long };

NAMED_ENUM(E_NETWORK_CLIENT_FLAGS, NONE = 0, INIT_HANDLER = 2)

class TcpNetworkClient : public Component {
public:
    using OnEnd = std::function<void(const RequestOutcome&)>;
    template<class R> using AnswerTo = Routine<std::shared_ptr<typename R::Ack>>;
    template<class R> using Joined = std::pair<std::shared_ptr<TcpNetworkGroup>, std::shared_ptr<typename R::Ack>>;

    static TcpNetworkClient* CreateInstance();  // on an object of its own that survives scene loads
    static bool IsAnyNetworking();

    TcpNetworkClient();
    ~TcpNetworkClient() override;

    // ---- opening and closing

    // Connects to "host:port" and makes the first request. Throws SocketException, or as the request fails.
    template<class R>
    AnswerTo<R> Init(std::string identifier, std::string url, R handshake, TcpNetworkClientOptions options = {}) {
        InitInternal(std::move(identifier), url, options);
        co_await ConnectInternal();
        auto answer = co_await InvokeHandshake(std::move(handshake), AnswerLimit::Short);
        CompleteHandshake();
        co_return answer;
    }
    // Drops the connection and forgets all subscribers, handlers and groups.
    void InitInternal(std::string identifier, std::string_view url, TcpNetworkClientOptions options = {});
    // Connects anew: OnReconnecting, then OnReconnected or OnDisconnected. The subscriber of OnReconnected resumes the
    // session with InvokeHandshake and then calls CompleteHandshake.
    void SetReconnecting();
    void DisableReconnecting() { m_ReconnectCount = INT32_MAX; }
    void CompleteHandshake();  // lets the messages leave that were sent meanwhile
    // A drop that the game asks for: it also ends a connect, and is never followed by a reconnection.
    void Disconnect(const std::string& message);
    void Disconnect(std::exception_ptr error);
    void SimulateLoss(const std::string& reason) { Drop(Cause::Lost, reason, nullptr); }  // developer tool

    // ---- sending. Messages wait while the connection is being opened or reconnected.

    template<std::derived_from<TcpC2S> M> void Send(M message) { Post(std::make_shared<M>(std::move(message)), {}); }
    void Send(std::shared_ptr<TcpC2S> message) { Post(std::move(message), {}); }
    // A server's error is raised through OnPacketError before `onEnd` hears of it.
    void Invoke(std::shared_ptr<ITcpInvoke> request, OnEnd onEnd, std::optional<TcpPacketGroupInfo> group = {});
    // Throws the request's error. OnPacketError is not raised: the caller hands a server's error on.
    template<class R> AnswerTo<R> InvokeAsync(R request, AnswerLimit limit = AnswerLimit::Long,
                                              std::optional<TcpPacketGroupInfo> group = {}) {
        co_return Cast<R>(co_await Await({.container = Wrap(std::move(request), group), .limit = limit}));
    }
    // The same for the requests that open or resume a session: they pass the waiting messages.
    template<class R> AnswerTo<R> InvokeHandshake(R request, AnswerLimit limit = AnswerLimit::Long) {
        co_return Cast<R>(co_await Await({.container = Wrap(std::move(request), {}), .limit = limit, .first = true}));
    }

    // ---- pushed messages. They wait until INIT_HANDLER is set; one without a handler is logged and skipped.

    template<class M> void AddHandler(std::function<void(const M&)> action) {
        if (!m_Handlers.Add<M>(std::move(action))) throw std::logic_error("Cannot AddHandler " + TypeOf<M>().name);
    }
    template<class M> void RemoveHandler() {
        if (!m_Handlers.Remove<M>()) throw std::logic_error("Cannot RemoveHandler " + TypeOf<M>().name);
    }
    void ClearHandlers() { m_Handlers.Clear(); }
    void SetFlag(bool isAdd, E_NETWORK_CLIENT_FLAGS flag);
    bool HasFlag(E_NETWORK_CLIENT_FLAGS flag) const;

    // ---- groups

    // The request's namespace names the group's type. The group exists from the moment the answer is handled, and holds
    // its messages until its owner lets them through.
    template<std::derived_from<ITcpGroupJoin> R> Routine<Joined<R>> JoinGroup(int64_t groupIdx, R request) {
        const TcpPacketGroupInfo info = GroupToJoin(request, groupIdx);
        auto group = MakeGroup(info);
        auto answer =
            co_await Await({.container = Wrap(std::move(request), info), .limit = AnswerLimit::Short, .joins = group});
        co_return Joined<R>(group, Cast<R>(answer));
    }
    void ClearGroup(ETcpGroup type);
    void ClearGroups() { Groups.clear(); }

    // ---- state

    bool IsConnected() const { return m_state == State::Connected; }
    bool IsClosed() const { return m_state == State::Closed; }  // and no connect is under way
    bool IsHandshake() const { return m_isHandshake; }
    bool CanSend() const { return IsConnected() && m_isHandshake; }
    bool IsNetworking() const;                  // a request is outstanding or waits to be written
    bool IsDelay() const { return m_isDelay; }  // the server is late
    // Round trips in seconds. They throw unless UsePong is set.
    double Ping() const;
    std::optional<double> PongAwaitedFor() const;  // none while no pong is outstanding
    const std::string& Identifier() const { return m_identifier; }
    const std::string& URL() const { return m_url; }
    const TcpNetworkClientOptions& Options() const { return m_options; }

    // Raised in the tick. A drop that leads to a reconnection raises no OnDisconnected.
    Event<bool, const std::string&, std::exception_ptr> OnDisconnected;  // requested, the reason, the error or none
    Event<> OnReconnecting, OnReconnected;  // only a client with a subscriber to the second reconnects by itself
    Event<bool> OnServerDelay;
    Event<const PacketError&> OnPacketError;
    Event<bool> OnNetworking;  // also raised inside the call that sends a request

    int64_t SessionKey = 0;    // the account index
    int64_t AccessToken = 0;   // kept for the session
    bool IsDebugging = false;  // no time limit applies
    bool IsFinish = false;     // the session is over: a drop is neither reconnected nor reported
    // While the app is paused nothing leaves, but for a pause notice and what was sent before it.
    bool UseApplicationPause = true;
    bool IsFrameSkip = false;    // set by a handler: the remaining messages wait for the next tick
    bool IsBundling = false;     // messages are handled only once a second
    bool SimulateDelay = false;  // developer switch: nothing is written or handled

    void OnTick() override;
    void OnAppPause(bool paused) override;
    void OnDestroy() override;
    int Order() const override { return -40; }  // before the match, so that it sees this tick's messages

private:
    friend class TcpNetworkGroup;

    enum class State { Closed, Connecting, ReconnectBegun, ReconnectWaiting, Reconnecting, Connected };
    enum class Cause { Requested, Lost, ConnectFailed };

    struct Outgoing {
        TcpPacketContainer container;
        AnswerLimit limit = AnswerLimit::Long;
        bool first = false;                           // belongs to the handshake
        std::shared_ptr<TcpNetworkGroup> joins = {};  // the group that its answer adds
        bool awaited = false;
        OnEnd onEnd = {};  // none for a one-way message
        double writtenAt = 0;
    };
    struct DropReport {
        bool requested;
        std::string reason;
        std::exception_ptr error;
    };

    template<class R> static TcpPacketContainer Wrap(R request, std::optional<TcpPacketGroupInfo> group) {
        static_assert(std::derived_from<R, ITcpInvoke>);
        return TcpPacketContainer(std::make_shared<R>(std::move(request)), 0, group);
    }
    template<class R> static auto Cast(const std::shared_ptr<Record>& answer) {
        return std::static_pointer_cast<typename R::Ack>(answer);
    }

    // The connection: TcpNetworkClient.cpp
    Routine<> ConnectInternal();
    void OpenLink();
    void StepConnect();
    void StepConnected();
    void SetDelay(bool late);
    void WarnOfSlowPings();
    void Drop(Cause cause, const std::string& message, std::exception_ptr error);
    void DropForLinkEnd(Cause cause);
    void InvokeDisconnected();
    const TcpClientProtocol& MeasuringProtocol() const;

    // Sending: TcpNetworkClient_Send.cpp
    void Post(std::shared_ptr<Record> message, std::optional<TcpPacketGroupInfo> group);
    Answer<std::shared_ptr<Record>> Await(Outgoing request);
    void SendInternal(Outgoing message);
    void WriteWaiting();
    static bool IsPauseNotice(const Outgoing& message);
    bool IsWriteHeld() const;
    void Write(Outgoing message);
    void WatchTimeLimit();
    void Fail(Outgoing message, std::exception_ptr error);
    void ReportFailures();
    void UpdateNetworking();

    // Receiving: TcpNetworkClient_Receive.cpp
    bool ProcessHandle();
    bool DecodeNext();
    void Handle(const TcpPacketContainer& received);
    void HandleAnswer(const TcpPacketContainer& received);
    void HandleError(const PacketError& error, int64_t number);
    std::optional<Outgoing> TakeOutstanding(int64_t number);
    TcpPacketGroupInfo GroupToJoin(const Record& request, int64_t groupIdx) const;
    std::shared_ptr<TcpNetworkGroup> MakeGroup(TcpPacketGroupInfo info);
    std::shared_ptr<TcpNetworkGroup> FindGroup(TcpPacketGroupInfo info) const;

    void LogMessage(std::string_view verb, const TcpPacketContainer& container) const;
    static BodyForm Form();

    std::string m_identifier, m_url;
    TcpNetworkClientOptions m_options;
    State m_state = State::Closed;
    std::shared_ptr<Link> m_link;  // a new one for each connect
    std::shared_ptr<TcpClientProtocol> m_protocol;
    std::optional<Answer<bool>> m_connected;  // awaited by Init
    std::optional<DropReport> m_dropToReport;
    bool m_isHandshake = false;
    bool m_linkIsDebugging = false;
    int m_ReconnectCount = 0;
    double m_reconnectAt = 0;
    bool m_isDelay = false, m_InvokeDelay = false;
    double m_lastReceiveSeen = 0, m_warnedOfPing = 0;
    bool IsApplicationPaused = false;

    std::deque<Outgoing> sends;
    std::optional<Outgoing> m_CurrentInvoke;
    std::vector<int64_t> m_timedOut;                               // numbers of requests whose answer may still come
    std::vector<std::pair<OnEnd, std::exception_ptr>> m_failures;  // to report in the next tick
    bool m_reportedNetworking = false;

    std::optional<TcpPacketContainer> m_nextReceived;
    double m_lag = 0;  // seconds for which a peer's messages have been waiting for a tick of their own
    MessageHandlers m_Handlers;
    int m_Flags = 0;
    double ProcessTime = 0;
    std::vector<std::shared_ptr<TcpNetworkGroup>> Groups;

public:
    // Not called by the game itself.
    void RemoveGroup(const TcpNetworkGroup& group);                   // throws when it is not joined
    double LastPingTime() const;                                      // of the transport's clock
    std::shared_ptr<TcpNetworkGroup> GetGroup(ETcpGroup type) const;  // the first one; throws when there is none
    std::vector<TcpPacketGroupInfo> GroupInfos() const;
};

}  // namespace Network
