#pragma once
// The accepting side of the frame protocol. It answers and sends keep-alives on the transport's thread, so the owner of
// the link sees only frames that hold a message.
#include "engine/net/Link.h"

namespace Network {

class TcpServerProtocol : public engine::LinkProtocol {
public:
    size_t FrameSize(std::span<const std::byte> received) override;
    bool Arrived(engine::Link& link, const engine::Frame& frame) override;
    void Idle(engine::Link& link) override;
};

}  // namespace Network
