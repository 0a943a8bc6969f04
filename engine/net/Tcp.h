#pragma once
// Connections that carry frames. All traffic runs on one I/O thread of the game; the game takes whole frames from it.
#include <atomic>
#include <deque>
#include <functional>
#include <memory>
#include <mutex>
#include <span>
#include <string>

#include "engine/base/Files.h"
#include "engine/reflect/Reflect.h"
#include "engine/scene/Routine.h"

namespace engine {

NAMED_ENUM(NetError, None = 0, NotFound, NotConnected, Untrusted, Silence, BrokenFrame, TooLarge, ClosedByPeer, Closed)

struct TcpOptions {  // times in seconds; none runs out under a debugger
    double connect = 10;
    double silence = 10;  // without a byte received
    bool tls = true;      // never to this machine itself
};

struct Frame {
    Bytes bytes;
    double time = 0;  // of its arrival, as Clock::Real
};

class TcpConnection;

// What a protocol adds. Runs on the I/O thread.
struct TcpHandler {
    virtual ~TcpHandler() = default;
    // Of the first frame, once it is whole; 0: more needed; -1: broken.
    virtual long FrameSize(std::span<const std::byte> received) = 0;
    virtual bool Arrived(Frame&) { return true; }  // false: swallowed (a pong)
    virtual void Idle(TcpConnection&) {}           // every 10 ms: pings
};

// One connection; it is never opened again. Closes when the game drops it. Any thread.
class TcpConnection {
public:
    static constexpr size_t LargestFrame = 16 << 20;

    // Never none: ask the answer whether it is connected.
    static Routine<std::shared_ptr<TcpConnection>> Open(std::string host, int port, TcpOptions options,
                                                        std::shared_ptr<TcpHandler> handler);

    void Send(Bytes frame);       // frames leave in this order
    bool Next(Frame& frame);      // false when none has come; those that came before the end can still be taken
    void Close(std::string why);  // what was sent before still leaves
    bool Connected() const { return m_connected; }
    NetError Reason() const;                              // why it ended
    std::string Why() const;                              // the same in words
    double LastReceive() const { return m_lastReceive; }  // as Clock::Real

private:
    friend class TcpSession;
    void Begin();
    void End(NetError reason, std::string why);

    std::weak_ptr<class TcpSession> m_session;  // lives on the I/O thread
    std::atomic<bool> m_connected = false;
    std::atomic<double> m_lastReceive = 0;
    mutable std::mutex m_lock;
    std::deque<Frame> m_received;
    NetError m_reason = NetError::None;
    std::string m_why;
};

// The other side of the same frames, for programs on this machine.
class TcpServer {
public:
    // Port 0 takes a free one.
    TcpServer(int port, std::function<std::shared_ptr<TcpHandler>()> makeHandler, TcpOptions options = {});
    ~TcpServer();
    std::shared_ptr<TcpConnection> Next();  // none when nobody has come
    int Port() const { return m_port; }     // 0: the port could not be had

private:
    std::shared_ptr<struct TcpAcceptor> m_acceptor;
    int m_port = 0;
};

// Milliseconds to a host and back; none when it doesn't answer. Without the right to echo it measures a connect.
Routine<std::optional<int>> Ping(std::string host, double limit);

}  // namespace engine
