#pragma once
// The connecting side of the frame protocol: it sends the keep-alives and measures their round trip on the transport's
// thread, so a slow frame of the game neither delays nor distorts them. One for each link. Thread-safe.
#include "engine/net/Link.h"

namespace Network {

class TcpClientProtocol : public engine::LinkProtocol {
public:
    struct Pings {  // seconds of the transport's clock
        bool m_WaitPong = false;
        double m_SendPingTime = 0;
        double m_Ping = 0;          // the last round trip
        double m_LastPingTime = 0;  // when the last pong came
    };

    TcpClientProtocol(double pingInterval, bool usePong) : m_pingInterval(pingInterval), m_usePong(usePong) {}

    size_t FrameSize(std::span<const std::byte> received) override;
    bool Arrived(engine::Link& link, const engine::Frame& frame) override;
    void Idle(engine::Link& link) override;

    Pings GetPings() const;
    void SetMuted(bool muted) { m_muted = muted; }  // muted, it sends no keep-alives

private:
    const double m_pingInterval;
    const bool m_usePong;
    std::atomic<bool> m_muted = false;
    mutable std::mutex m_lock;
    Pings m_pings;
    std::optional<double> m_NextPingTime;
};

}  // namespace Network
