#pragma once
// The ways in which a connect or a request fails, besides a server's PacketHandleException.
#include <exception>
#include <stdexcept>
#include <string>

namespace engine {
enum class NetError : int32_t;
}

namespace Network {

// The link could not be opened, or it broke.
struct SocketException : std::runtime_error {
    SocketException(engine::NetError reason, const std::string& why) : std::runtime_error(why), reason(reason) {}
    engine::NetError reason;
};

// The answer did not come in time.
struct TimeoutException : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// The connection was dropped before the answer came. The server may have carried the request out.
struct TaskCanceledException : std::runtime_error {
    TaskCanceledException(const std::string& why, bool requested) : std::runtime_error(why), requested(requested) {}
    bool requested;  // the game itself closed the connection
};

// The request was not sent, since there is no connection.
struct TcpNetworkClientNotInitedException : std::runtime_error {
    TcpNetworkClientNotInitedException() : std::runtime_error("TcpClient is Not Connected. Please Init") {}
};

// The error as an E; none when it is of another class or empty. It lives as long as `error`.
template<class E = std::exception> const E* ErrorAs(const std::exception_ptr& error) {
    try {
        if (error) std::rethrow_exception(error);
    } catch (const std::exception& e) {
        return dynamic_cast<const E*>(&e);
    }
    return nullptr;
}

}  // namespace Network
