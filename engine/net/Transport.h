#pragma once
// Where a running game gets its links from, and the clock by which they and their users measure time: sockets and the
// steady clock, unless a test has handed in a host of a MemoryNetwork.
#include <functional>
#include <optional>

#include "engine/net/Link.h"

namespace engine {

struct NetAddress {
    std::string host;
    int port = 0;

    static std::optional<NetAddress> Parse(std::string_view text);  // "host:port" or "[::1]:port"
    std::string Text() const;
};

bool IsLoopbackAddress(std::string_view address);  // of a numeric address
bool IsUnderDebugger();                            // time limits then only get in the way

// The accepting side of links. Stops listening when it is dropped.
class LinkListener {
public:
    virtual ~LinkListener() = default;
    virtual std::shared_ptr<Link> Next() = 0;  // none when nobody has come
    virtual int Port() const = 0;
};

// The address is in use or not this machine's, or the certificate can't be used. The message is for the user.
struct ListenError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

class Transport {
public:
    using MakeProtocol = std::function<std::shared_ptr<LinkProtocol>()>;  // runs on the transport's thread

    virtual ~Transport() = default;
    virtual double Now() const = 0;  // seconds; never goes back
    // Returns at once. The link becomes connected or ends within LinkOptions::connect.
    virtual std::shared_ptr<Link> Connect(const NetAddress& to, LinkOptions options,
                                          std::shared_ptr<LinkProtocol> protocol) = 0;
    // Port 0 takes a free one. Any address but loopback needs a certificate. Throws ListenError.
    virtual std::unique_ptr<LinkListener> Listen(const NetAddress& at, LinkOptions options,
                                                 MakeProtocol makeProtocol) = 0;
};

Transport& TheTransport();                                // of the game that this thread steps
void UseTransport(std::shared_ptr<Transport> transport);  // before the game's first link

}  // namespace engine
