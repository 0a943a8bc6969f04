#pragma once
// Links over TCP, with TLS unless the peer is this machine. All traffic runs on one I/O thread, which starts with the
// first link. When the transport is destroyed, what was sent still leaves, for a second at most.
#include "engine/net/Transport.h"

namespace engine {

class IoThread;

class SocketTransport : public Transport {
public:
    SocketTransport();
    ~SocketTransport() override;

    double Now() const override;
    std::shared_ptr<Link> Connect(const NetAddress& to, LinkOptions options,
                                  std::shared_ptr<LinkProtocol> protocol) override;
    std::unique_ptr<LinkListener> Listen(const NetAddress& at, LinkOptions options, MakeProtocol makeProtocol) override;

private:
    IoThread& Io();

    std::unique_ptr<IoThread> m_io;
};

}  // namespace engine
