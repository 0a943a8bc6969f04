/*
 * Runs one client connection as a state machine that OnTick advances: opening, connected, waiting
 * to reconnect, closed. The transport's link is polled rather than calling back, so state changes
 * and events happen in the tick or in a direct call such as Disconnect. Every ending goes through
 * Drop, which fails the outstanding requests and then either begins a reconnect or leaves a report
 * for InvokeDisconnected. Requests are held back until CompleteHandshake has been called on the
 * new connection.
 */
#include "Script/Network/TcpNetworkClient.h"

#include <limits>

#include "Script/Data/Options/DebugOptions.h"
#include "Script/Framework/GameStop.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Network/TcpClientProtocol.h"
#include "Script/Network/TcpNetworkGroup.h"
#include "engine/net/Transport.h"

namespace Network {

namespace {

// What may pile up while the app is paused. Beyond that the server is taken to flood the client.
constexpr size_t MostWaitingFrames = 4096, MostBufferedBytes = 16 << 20;

bool TakeSimulatedFailure() {
    DebugOptions& options = DebugOptions::Current();
    // The count is loaded once and then used up: with 2, the first two openings fail and the third
    // goes through. Without the flag it would refill at zero and never end.
    if (!options.IsSetLoginFailCount && DebugOptions::LoginFailCount() > 0) {
        options.IsSetLoginFailCount = true;
        options.CurLoginFailCount = DebugOptions::LoginFailCount();
    }
    if (options.CurLoginFailCount <= 0) return false;
    --options.CurLoginFailCount;
    return true;
}

}  // namespace

TcpNetworkClient::TcpNetworkClient() : IsDebugging(IsUnderDebugger()) {}
TcpNetworkClient::~TcpNetworkClient() = default;

TcpNetworkClient* TcpNetworkClient::CreateInstance() {
    SceneObject* object = Create("TcpNetworkClient");
    TheWorld().Keep(*object);
    return object->Add<TcpNetworkClient>();
}

bool TcpNetworkClient::IsAnyNetworking() {
    return std::ranges::any_of(All<TcpNetworkClient>(), &TcpNetworkClient::IsNetworking);
}

// ---- opening

void TcpNetworkClient::InitInternal(std::string identifier, std::string_view url, TcpNetworkClientOptions options) {
    KXUtil::LogWarning("TcpNetworkClient Init Internal : {0}, {1}", identifier, url);
    Disconnect("Init");
    // The drop just made belongs to the old connection and must not reach handlers that subscribe
    // after this call.
    m_dropToReport.reset();
    OnDisconnected.Clear();
    OnReconnecting.Clear();
    OnReconnected.Clear();
    OnServerDelay.Clear();
    OnPacketError.Clear();
    OnNetworking.Clear();
    ClearHandlers();
    ClearGroups();
    m_Flags = 0;
    m_ReconnectCount = 0;
    m_isDelay = m_InvokeDelay = false;

    m_url = url;
    m_identifier = std::move(identifier);
    m_options = options;
    Object().name = "Tcp" + m_identifier;
}

Routine<> TcpNetworkClient::ConnectInternal() {
    const Answer<bool> connected;
    // The answer and the state are set before OpenLink, which may Drop at once on a bad address.
    // Drop ignores a closed client and fails only an answer it finds in m_connected.
    m_connected = connected;
    m_state = State::Connecting;
    OpenLink();
    co_await connected;
}

void TcpNetworkClient::OpenLink() {
    const auto address = NetAddress::Parse(m_url);
    if (!address || TakeSimulatedFailure()) {
        const SocketException error(NetError::NotFound, "The address \"" + m_url + "\" is not available");
        return Drop(Cause::ConnectFailed, error.what(), std::make_exception_ptr(error));
    }
    LinkOptions options;
    options.connect = m_options.ConnectTimeout;
    options.silence = m_options.ServerTimeout;
    options.mostWaitingFrames = MostWaitingFrames;
    options.mostBufferedBytes = MostBufferedBytes;
    options.trustFile = TcpClientCommon::Instance().trustFile;
    // A new link starts with the normal silence limit; false makes StepConnected lift it again if
    // debugging is on.
    m_linkIsDebugging = false;
    m_protocol = std::make_shared<TcpClientProtocol>(m_options.PingInterval, m_options.UsePong);
    m_link = TheTransport().Connect(*address, options, m_protocol);
}

void TcpNetworkClient::SetReconnecting() {
    // When Drop itself calls this, the link is already gone, so the two don't call each other in a
    // loop. For a direct call, the report left by Disconnect is discarded below.
    if (m_link) Disconnect("Reconnect");
    KXUtil::LogWarning("[{0}-TcpNetworkClient] OnReconnecting", m_identifier);
    m_dropToReport.reset();
    ClearGroups();
    SetDelay(true);
    m_state = State::ReconnectBegun;
}

void TcpNetworkClient::CompleteHandshake() {
    if (!IsConnected()) return;
    m_isHandshake = true;
    // Only a completed handshake restores the attempts, so a server that accepts connections but
    // never gets this far still uses them up.
    if (m_ReconnectCount <= m_options.ReconnectCount) m_ReconnectCount = 0;  // above it, reconnecting is disabled
    WriteWaiting();
}

// ---- the tick

void TcpNetworkClient::OnTick() {
    if (GameStop::ShouldStop()) return;
    if (IsConnected()) {
        StepConnected();
    } else if (!IsClosed()) {
        StepConnect();
    }
    ReportFailures();
    UpdateNetworking();
    // Last, so that a drop during the steps above is reported in the same tick.
    InvokeDisconnected();
}

void TcpNetworkClient::StepConnect() {
    const double now = TheTransport().Now();
    if (m_state == State::ReconnectBegun) {
        m_state = State::ReconnectWaiting;
        // The first attempt needs no wait; the interval applies once an attempt has been made
        // without a handshake since.
        m_reconnectAt = now + (m_ReconnectCount > 0 ? m_options.ReconnectInterval : 0);
        return OnReconnecting.Raise();
    }
    if (m_state == State::ReconnectWaiting) {
        if (now < m_reconnectAt) return;
        // With a ReconnectCount of 3, attempts start at counts 0, 1 and 2, and a count of 3 gives
        // up. ConnectFailed keeps Drop from beginning another round.
        if (m_ReconnectCount >= m_options.ReconnectCount) return Drop(Cause::ConnectFailed, "Gave up", nullptr);
        KXUtil::LogWarning("[{0}] Reconnecting ({1}/{2})", m_identifier, m_ReconnectCount, m_options.ReconnectCount);
        ++m_ReconnectCount;
        m_state = State::Reconnecting;
        return OpenLink();
    }
    if (m_link->Ended()) return DropForLinkEnd(Cause::ConnectFailed);
    if (!m_link->Connected()) return;

    KXUtil::LogWarning("[{0}] TcpNetworkClient Connected", m_identifier);
    // SimulateDelay stops the updates of this time, so without a fresh start the lateness would be
    // counted from the previous link.
    m_lastReceiveSeen = now;
    // The state changes before the handlers run, so they see a connected client. A reconnect has
    // no ConnectInternal waiting, hence no answer to set.
    if (std::exchange(m_state, State::Connected) == State::Reconnecting) return OnReconnected.Raise();
    std::exchange(m_connected, {})->Set(true);
}

void TcpNetworkClient::StepConnected() {
    if (std::exchange(m_linkIsDebugging, IsDebugging) != IsDebugging)
        m_link->SetSilence(IsDebugging ? std::numeric_limits<double>::infinity() : m_options.ServerTimeout);
    // Under SimulateDelay the time stands still and received messages stay unhandled, so the
    // server looks late once ServerDelay has passed.
    if (!SimulateDelay) m_lastReceiveSeen = m_link->LastReceive();
    const bool late = m_link->Now() - m_lastReceiveSeen >= m_options.ServerDelay;
    if (late != m_isDelay) SetDelay(late);
    WarnOfSlowPings();

    // The link's end is read first and counts last: what the server sent before it closed, such as the reason, is
    // still handled.
    const bool linkEnded = m_link->Ended();
    // Before the handshake the flag is left standing, not lost. After a reconnect, which set the
    // delay to true, the handlers thus hear of its end once the handshake is complete.
    if (m_isHandshake && std::exchange(m_InvokeDelay, false)) OnServerDelay.Raise(m_isDelay);
    const bool moreToHandle = !SimulateDelay && ProcessHandle();
    // A handler may have dropped the connection, and m_link is then empty.
    if (!IsConnected()) return;
    if (linkEnded && !moreToHandle) return DropForLinkEnd(Cause::Lost);
    WatchTimeLimit();
    WriteWaiting();
}

void TcpNetworkClient::SetDelay(bool late) {
    KXUtil::LogWarning("[{0}-TcpNetworkClient] OnServerDelay {1}", m_identifier, late);
    m_isDelay = late;
    m_InvokeDelay = true;
}

void TcpNetworkClient::WarnOfSlowPings() {
    if (!m_options.UsePong || !m_options.PingWarning || IsDebugging) return;
    const auto pings = m_protocol->GetPings();
    const double seconds = PongAwaitedFor().value_or(pings.m_Ping);
    // The moment identifies what was warned of, so it is logged once and not on every tick. With a
    // limit of 1 s, a ping sent at 10.0 is logged at 11.0 while awaited; if its pong comes at
    // 12.5, it is logged once more as a 2.5 s round trip.
    const double moment = pings.m_WaitPong ? pings.m_SendPingTime : pings.m_LastPingTime;
    if (seconds < *m_options.PingWarning || std::exchange(m_warnedOfPing, moment) == moment) return;
    KXUtil::Log(
        "[{0}] m_CurrentInvoke : {1} m_Ping : {2:F0} m_SendPingTime : {3:F3} m_NextPingTime : {4:F3} Now : {5:F3}",
        pings.m_WaitPong ? "WaitPong" : "Ping Time Over",
        m_CurrentInvoke ? PacketUtil::PacketName(m_CurrentInvoke->container.Message()) : "", seconds * 1000,
        pings.m_SendPingTime, pings.m_SendPingTime + m_options.PingInterval, TheTransport().Now());
}

void TcpNetworkClient::OnAppPause(bool paused) {
    if (std::exchange(IsApplicationPaused, paused) == paused) return;
    KXUtil::LogWarning("[{0}] OnApplicationPause : {1}", m_identifier, paused);
    WriteWaiting();
}

// ---- dropping

void TcpNetworkClient::Disconnect(const std::string& message) { Drop(Cause::Requested, message, nullptr); }

void TcpNetworkClient::Disconnect(std::exception_ptr error) {
    Drop(Cause::Requested, error ? ErrorAs(error)->what() : "", error);
}

void TcpNetworkClient::OnDestroy() {
    Disconnect("OnDestroy");
    // No further tick will report the requests that Disconnect has just failed.
    if (!Runtime::Current().Quitting()) ReportFailures();
}

void TcpNetworkClient::DropForLinkEnd(Cause cause) {
    // Reason and text are copied out first, because Drop releases the link.
    const NetError reason = m_link->Reason();
    const std::string why = reason == NetError::Silence        ? "Read Timedout"
                            : reason == NetError::ClosedByPeer ? "Disconnected"
                                                               : m_link->Why();
    Drop(cause, why, std::make_exception_ptr(SocketException(reason, why)));
}

void TcpNetworkClient::Drop(Cause cause, const std::string& message, std::exception_ptr error) {
    // The first cause stands: a second drop neither logs nor replaces the report.
    if (IsClosed()) return;
    const bool requested = cause == Cause::Requested;
    const std::string reason = (requested ? "Disconnect : " : "Disconnected : ") + message;
    Log(requested ? Level::Plain : Level::Error, Format("[{0}-TcpNetworkClient] {1}", m_identifier, reason));

    // The client is closed and each request is moved out of its member before it is failed, so a
    // nested Drop returns at once and nothing is failed twice.
    m_state = State::Closed;
    m_isHandshake = false;
    m_link.reset();
    m_nextReceived.reset();
    m_timedOut.clear();
    const auto cancelled = std::make_exception_ptr(TaskCanceledException(reason, requested));
    if (m_CurrentInvoke) Fail(*std::exchange(m_CurrentInvoke, {}), cancelled);
    for (Outgoing& waiting : std::exchange(sends, {})) Fail(std::move(waiting), cancelled);
    // Whoever awaits the connect gets the real error, such as a SocketException, unless the game
    // closed the connection or no error was given.
    if (auto connected = std::exchange(m_connected, {})) connected->Fail(requested || !error ? cancelled : error);

    if (IsFinish) return;
    const auto& isInPvPMatch = TcpClientCommon::Instance().IsInPvPMatch;
    const bool inMatch = !Runtime::Current().Quitting() && isInPvPMatch && isInPvPMatch();
    // Only an established link that broke is reopened, and only outside a match, with attempts
    // left and someone listening to OnReconnected. Other endings go into the report.
    if (cause == Cause::Lost && !inMatch && m_ReconnectCount < m_options.ReconnectCount && !OnReconnected.Empty())
        return SetReconnecting();
    // A loss during a match is reported to the handlers as if it had been requested.
    m_dropToReport = {requested || inMatch, reason, error};
}

void TcpNetworkClient::InvokeDisconnected() {
    // The report is taken out before the handlers run, so one that connects anew does not get it
    // again and its arguments stay valid.
    const auto drop = std::exchange(m_dropToReport, {});
    if (!drop) return;
    SetDelay(true);
    OnDisconnected.Raise(drop->requested, drop->reason, drop->error);
}

// ---- round trips

const TcpClientProtocol& TcpNetworkClient::MeasuringProtocol() const {
    if (!m_options.UsePong) throw std::logic_error("UsePong = false");
    // Stands in before the first link and reads as zeros. After a drop m_protocol remains, so the
    // last figures can still be read.
    static const TcpClientProtocol NeverConnected(0, true);
    return m_protocol ? *m_protocol : NeverConnected;
}

double TcpNetworkClient::Ping() const { return MeasuringProtocol().GetPings().m_Ping; }

double TcpNetworkClient::LastPingTime() const { return MeasuringProtocol().GetPings().m_LastPingTime; }

std::optional<double> TcpNetworkClient::PongAwaitedFor() const {
    const auto pings = MeasuringProtocol().GetPings();
    return pings.m_WaitPong ? std::optional(TheTransport().Now() - pings.m_SendPingTime) : std::nullopt;
}

// ---- shared by sending and receiving

BodyForm TcpNetworkClient::Form() {
    return TcpClientCommon::Instance().PacketEncrypt ? BodyForm::Enciphered : BodyForm::Plain;
}

void TcpNetworkClient::LogMessage(std::string_view verb, const TcpPacketContainer& container) const {
    // Checked first, since building the JSON for a line nobody wants would cost time on each
    // message.
    if (!LogWanted()) return;
    const auto& group = container.GroupInfo;
    Log(Format("[{0}{1}-{2}] {3}({4}) {5} {6}", m_identifier,
               group ? Format(" ({0}:{1})", group->GroupType, group->GroupIdx) : "",
               PacketUtil::PacketName(container.Message()), verb, container.Packet.C2S_ID,
               PacketUtil::ToJson(container.Message()), Time().Frame()));
}

}  // namespace Network
