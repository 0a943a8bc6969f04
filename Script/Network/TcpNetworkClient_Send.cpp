#include "Script/Framework/KXUtil.h"
#include "Script/Network/TcpClientProtocol.h"
#include "Script/Network/TcpNetworkClient.h"
#include "engine/scene/Guarded.h"

namespace Network {

bool TcpNetworkClient::IsPauseNotice(const Outgoing& message) {
    return message.container.As<ITcpSendDelay>() != nullptr;
}

void TcpNetworkClient::Post(std::shared_ptr<Record> message, std::optional<TcpPacketGroupInfo> group) {
    SendInternal({.container = TcpPacketContainer(std::move(message), 0, group)});
}

void TcpNetworkClient::Invoke(std::shared_ptr<ITcpInvoke> request, OnEnd onEnd,
                              std::optional<TcpPacketGroupInfo> group) {
    if (!onEnd) onEnd = [](const RequestOutcome&) {};
    SendInternal({.container = TcpPacketContainer(std::move(request), 0, group), .onEnd = std::move(onEnd)});
}

Answer<std::shared_ptr<Record>> TcpNetworkClient::Await(Outgoing request) {
    const Answer<std::shared_ptr<Record>> answer;
    request.awaited = true;
    request.onEnd = [answer](const RequestOutcome& outcome) {
        outcome.error ? answer.Fail(outcome.error) : answer.Set(outcome.answer);
    };
    SendInternal(std::move(request));
    return answer;
}

void TcpNetworkClient::SendInternal(Outgoing message) {
    // A handshake is made for one link; on a later one it would be out of turn.
    if (message.first ? !IsConnected() : IsClosed()) {
        const TcpNetworkClientNotInitedException error;
        KXUtil::LogError("{0} : {1}", error.what(), PacketUtil::PacketName(message.container.Message()));
        return Fail(std::move(message), std::make_exception_ptr(error));
    }
    message.container.Packet.C2S_ID = ++TcpClientCommon::Instance().C2S_ID;
    LogMessage("Send", message.container);
    const auto place = message.first ? std::ranges::find(sends, false, &Outgoing::first) : sends.end();
    sends.insert(place, std::move(message));
    WriteWaiting();
    UpdateNetworking();
}

void TcpNetworkClient::WriteWaiting() {
    if (!IsConnected()) return;
    while (!m_CurrentInvoke && !sends.empty() && (m_isHandshake || sends.front().first) && !IsWriteHeld()) {
        Outgoing next = std::move(sends.front());
        sends.pop_front();
        Write(std::move(next));
    }
    // A paused app handles no answers, so its notice can't wait for one.
    const auto notice = std::ranges::find_if(sends, IsPauseNotice);
    if (IsApplicationPaused && m_isHandshake && m_CurrentInvoke && notice != sends.end()) {
        Write(std::move(*notice));
        sends.erase(notice);
    }
    m_protocol->SetMuted(IsWriteHeld());
}

bool TcpNetworkClient::IsWriteHeld() const {
    return SimulateDelay || (IsApplicationPaused && UseApplicationPause && std::ranges::none_of(sends, IsPauseNotice));
}

void TcpNetworkClient::Write(Outgoing message) {
    message.container.Packet.ServerTime = DateTime::Now();
    try {
        m_link->Send(TcpFrame::Write(message.container, Form()));
    } catch (const std::exception& e) {
        LogException(e);
        return Fail(std::move(message), std::current_exception());
    }
    message.writtenAt = m_link->Now();
    if (message.onEnd) m_CurrentInvoke = std::move(message);
}

void TcpNetworkClient::WatchTimeLimit() {
    if (!m_CurrentInvoke || IsDebugging) return;
    const double limit = m_CurrentInvoke->limit == AnswerLimit::Short ? m_options.ServerTimeout : m_options.LongTimeout;
    if (m_link->Now() - m_CurrentInvoke->writtenAt < limit) return;

    Outgoing request = *std::exchange(m_CurrentInvoke, {});
    const TimeoutException error("Invoke TimedOut : " + request.container.As<ITcpInvoke>()->AckType().name);
    LogError(error.what());
    m_timedOut.push_back(request.container.Packet.C2S_ID);
    Fail(std::move(request), std::make_exception_ptr(error));
}

void TcpNetworkClient::Fail(Outgoing message, std::exception_ptr error) {
    if (message.onEnd) m_failures.emplace_back(std::move(message.onEnd), std::move(error));
}

void TcpNetworkClient::ReportFailures() {
    for (const auto& failure : std::exchange(m_failures, {}))
        Guarded([&] { failure.first({nullptr, failure.second}); });
}

bool TcpNetworkClient::IsNetworking() const {
    const auto isRequest = [](const Outgoing& waiting) { return waiting.onEnd != nullptr; };
    return m_CurrentInvoke || std::ranges::any_of(sends, isRequest);
}

void TcpNetworkClient::UpdateNetworking() {
    const bool networking = IsNetworking();
    if (std::exchange(m_reportedNetworking, networking) != networking) OnNetworking.Raise(networking);
}

}  // namespace Network
