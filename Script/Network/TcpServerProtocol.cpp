#include "Script/Network/TcpServerProtocol.h"

#include "Script/Network/TcpFrame.h"

namespace Network {

namespace {
// Seconds. A paused client asks for no pongs, yet drops a link that stays silent.
constexpr double PingAfterSilence = 2;
}  // namespace

size_t TcpServerProtocol::FrameSize(std::span<const std::byte> received) { return TcpFrame::Size(received); }

bool TcpServerProtocol::Arrived(Link& link, const Frame& frame) {
    const TcpType type = TcpFrame::Type(frame.bytes);
    if (type == TcpType::PingPong) link.Send(TcpFrame::Write(TcpType::Pong));
    return TcpFrame::HasBody(type);
}

void TcpServerProtocol::Idle(Link& link) {
    if (link.Now() - link.LastSend() >= PingAfterSilence) link.Send(TcpFrame::Write(TcpType::Ping));
}

}  // namespace Network
