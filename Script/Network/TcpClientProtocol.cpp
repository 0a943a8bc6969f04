/*
 * Splits the incoming bytes into frames and keeps the link alive: Idle sends a PingPong and
 * Arrived turns its Pong into a round trip, with m_lock guarding the figures they share with
 * GetPings.
 */
#include "Script/Network/TcpClientProtocol.h"

#include "Script/Network/TcpFrame.h"

namespace Network {

size_t TcpClientProtocol::FrameSize(std::span<const std::byte> received) {
    if (TcpFrame::Type(received) == TcpType::PingPong) throw std::runtime_error("not handled type : PingPong");
    return TcpFrame::Size(received);
}

bool TcpClientProtocol::Arrived(Link&, const Frame& frame) {
    const TcpType type = TcpFrame::Type(frame.bytes);
    std::lock_guard lock(m_lock);
    // A Pong that nobody waits for leaves the last measurement as it was.
    if (type == TcpType::Pong && std::exchange(m_pings.m_WaitPong, false)) {
        m_pings.m_Ping = frame.time - m_pings.m_SendPingTime;
        m_pings.m_LastPingTime = frame.time;
    }
    return TcpFrame::HasBody(type);
}

void TcpClientProtocol::Idle(Link& link) {
    if (m_muted) return;
    const double now = link.Now();
    if (!m_usePong) {
        if (now - link.LastSend() >= m_pingInterval) link.Send(TcpFrame::Write(TcpType::Ping));
        return;
    }
    std::lock_guard lock(m_lock);
    // The first call only sets the time, so the first PingPong goes out one interval later.
    if (!m_NextPingTime) m_NextPingTime = now + m_pingInterval;
    if (m_pings.m_WaitPong || now < *m_NextPingTime) return;
    m_pings.m_WaitPong = true;
    m_pings.m_SendPingTime = now;
    m_NextPingTime = now + m_pingInterval;
    link.Send(TcpFrame::Write(TcpType::PingPong));
}

TcpClientProtocol::Pings TcpClientProtocol::GetPings() const {
    std::lock_guard lock(m_lock);
    return m_pings;
}

}  // namespace Network
