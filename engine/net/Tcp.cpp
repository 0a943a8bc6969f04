/*
 * Gives a game TCP connections that carry whole frames, a server for them and a ping, with one I/O
 * thread doing the work. A TcpConnection is the game's half: its calls are posted to a TcpSession,
 * which owns the socket, cuts the incoming bytes into frames with the TcpHandler's help and queues
 * them under the connection's lock. Open and Ping are coroutines whose answers are posted back to
 * the runtime. TcpServer::Next hands out connections that a TcpAcceptor has queued. The first
 * reason for an end is the one the game sees.
 */
#include "engine/net/Tcp.h"

#include <algorithm>
#include <boost/asio.hpp>
#include <boost/asio/ssl.hpp>
#include <cmath>
#include <condition_variable>
#include <fstream>
#include <thread>

#include "engine/base/Runtime.h"

namespace engine {

namespace asio = boost::asio;
using asio::ip::tcp;
using Error = boost::system::error_code;

namespace {

// The cap keeps the product within 64 bits: 1e9 s, over 31 years, gives 1e18 ns, and an int64_t
// holds about 9.2e18. An infinite limit thus becomes a very long one.
std::chrono::nanoseconds Length(double seconds) {
    return std::chrono::nanoseconds(static_cast<int64_t>(std::min(seconds, 1e9) * 1e9));
}

// Linux shows the id of an attached debugger after TracerPid, and 0 without one. The limits for
// connecting and for silence ask this, so that a stop at a breakpoint does not end a connection.
// Where the file can't be read the answer is no.
bool UnderDebugger() {
    std::ifstream status("/proc/self/status");
    for (std::string word; status >> word;)
        if (word == "TracerPid:") return status >> word && word != "0";
    return false;
}

// The I/O thread of one game. At its end what was sent still leaves, for a second at most.
class IoThread {
public:
    explicit IoThread(Runtime& runtime) : runtime(runtime), m_thread([this] { Run(); }) {}
    // The ends are queued first and the work guard goes next, so that run() returns when the last
    // handler is done. After a second, stop() breaks off what remains.
    ~IoThread() {
        asio::post(context, [this] {
            ending = true;
            for (auto& [who, end] : m_ends)
                if (auto living = who.lock()) end();
        });
        m_work.reset();
        std::unique_lock lock(m_lock);
        m_ended.wait_for(lock, std::chrono::seconds(1), [this] { return m_done; });
        // Run needs the lock to report its end, and join waits for Run.
        lock.unlock();
        context.stop();
        m_thread.join();
    }
    // On the I/O thread: runs when the game ends, if the object lives still.
    template<class T> void AtEnd(const std::shared_ptr<T>& object, void (T::*end)()) {
        // Too late for the list, which the destructor is walking or has walked already.
        if (ending) return ((*object).*end)();
        // Sweeps out dead entries when the vector is full, so that short connections don't make it
        // grow without end.
        if (m_ends.size() == m_ends.capacity()) std::erase_if(m_ends, [](const auto& e) { return e.first.expired(); });
        m_ends.emplace_back(object, [raw = object.get(), end] { (raw->*end)(); });
    }

    Runtime& runtime;
    asio::io_context context{1};
    bool ending = false;

private:
    void Run() {
        Runtime::WorkFor mark(runtime);
        context.run();
        std::lock_guard lock(m_lock);
        m_done = true;
        m_ended.notify_all();
    }
    std::vector<std::pair<std::weak_ptr<void>, std::function<void()>>> m_ends;
    std::mutex m_lock;
    std::condition_variable m_ended;
    bool m_done = false;
    asio::executor_work_guard<asio::io_context::executor_type> m_work{context.get_executor()};
    // Starts in the constructor, so what Run touches is declared above it.
    std::thread m_thread;
};
IoThread& TheIo() { return Runtime::Current().Service<IoThread>(); }

}  // namespace

// The I/O side of a connection; the handlers that wait for the socket keep it.
class TcpSession : public std::enable_shared_from_this<TcpSession> {
public:
    TcpSession(IoThread& io, TcpOptions options, std::shared_ptr<TcpHandler> handler)
        : m_io(io), m_options(options), m_handler(std::move(handler)), m_socket(io.context), m_timer(io.context),
          m_resolver(io.context) {}

    // What the game holds: dropping it closes the connection.
    std::shared_ptr<TcpConnection> MakeConnection() {
        // The handle has a count of its own, and its deleter frees nothing but calls Close. The
        // object lives on in the session and in the deleter's copy, so the session's own pointer
        // does not keep a dropped connection open.
        m_connection = std::make_shared<TcpConnection>();
        m_connection->m_session = weak_from_this();
        return {m_connection.get(),
                [inner = m_connection](TcpConnection*) { inner->Close("nobody holds the connection any more"); }};
    }

    // `done` runs once, from Begin on success or from End on failure. The timer covers the lookup,
    // the connect and the handshake, until Idle takes it over.
    void Connect(const std::string& host, int port, std::function<void()> done) {
        m_done = std::move(done);
        m_host = host;
        m_io.AtEnd(shared_from_this(), &TcpSession::GameEnds);
        m_timer.expires_after(Length(m_options.connect));
        m_timer.async_wait([self = shared_from_this()](Error e) {
            // Under a debugger the limit lapses and is not set again.
            if (!e && !UnderDebugger()) self->End(NetError::NotConnected, self->m_host + " does not answer");
        });
        m_resolver.async_resolve(
            host, std::to_string(port), [self = shared_from_this()](Error e, tcp::resolver::results_type found) {
                // The session may have ended while this handler was queued, and connecting would
                // open its socket again.
                if (self->m_ended) return;
                if (e) return self->End(NetError::NotFound, self->m_host + " is not found: " + e.message());
                asio::async_connect(self->m_socket, found, [self](Error e, const tcp::endpoint& to) {
                    if (self->m_ended) return;
                    if (e) return self->End(NetError::NotConnected, self->m_host + " can't be reached: " + e.message());
                    // Judged by the address reached, so a name that leads to this machine gets
                    // plain TCP.
                    self->m_options.tls && !to.address().is_loopback() ? self->Secure() : self->Begin();
                });
            });
    }
    // Begins without TLS whatever the options say; TcpServer listens on loopback alone.
    void Accept(tcp::socket socket) {
        m_socket = std::move(socket);
        m_io.AtEnd(shared_from_this(), &TcpSession::GameEnds);
        Begin();
    }

    // The front of the queue is the frame being written. Sending A makes the size 1 and starts
    // Write; B makes it 2 and waits, until A's handler removes A and writes B.
    void Send(Bytes bytes) {
        if (m_ended || m_closing) return;
        m_toSend.push_back(std::move(bytes));
        if (m_toSend.size() == 1) Write();
    }
    // Before Begin there is nothing to deliver, so the session ends at once. With frames still
    // queued, Write's handler calls Finish after the last of them.
    void Close() {  // once all has left
        if (m_ended || std::exchange(m_closing, true)) return;
        if (!m_begun) return End(NetError::Closed, "closed");
        if (m_toSend.empty()) Finish();
    }

private:
    void GameEnds() {
        // Set before Close, whose plain "closed" would otherwise be the reason that counts.
        m_connection->End(NetError::Closed, "the game ends");
        Close();
    }
    template<class F> void OnStream(F act) { m_tls ? act(*m_tls) : act(m_socket); }

    // Comes between the TCP connect and Begin, because OnStream turns to TLS as soon as m_tls is
    // set. The certificate must be trusted by the system and name m_host.
    void Secure() {
        try {
            m_context.emplace(asio::ssl::context::tls_client);
            m_context->set_default_verify_paths();
            m_context->set_options(asio::ssl::context::no_tlsv1 | asio::ssl::context::no_tlsv1_1);
            m_tls.emplace(m_socket, *m_context);
            m_tls->set_verify_mode(asio::ssl::verify_peer);
            m_tls->set_verify_callback(asio::ssl::host_name_verification(m_host));
            SSL_set_tlsext_host_name(m_tls->native_handle(), m_host.c_str());
        } catch (const std::exception& e) {
            return End(NetError::Untrusted, e.what());
        }
        m_tls->async_handshake(asio::ssl::stream_base::client, [self = shared_from_this()](Error e) {
            if (self->m_ended) return;
            if (e) return self->End(NetError::Untrusted, self->m_host + " could not prove who it is: " + e.message());
            self->Begin();
        });
    }
    void Begin() {
        m_begun = true;
        Error ignored;
        m_socket.set_option(tcp::no_delay(true), ignored);
        // Marked before `done` runs, so that the routine waiting in Open finds the connection
        // ready.
        m_connection->Begin();
        if (auto done = std::exchange(m_done, nullptr)) done();
        // Already set if the game was ending in Accept, where AtEnd then ran GameEnds at once. In
        // that case nothing is read.
        if (m_closing) return Finish();
        Read();
        Idle();
    }

    // Checks the silence every 10 ms and gives the handler a turn. The timer is shared with
    // Finish, so this stops once m_closing is set, or it would cancel the limit set there.
    void Idle() {
        m_timer.expires_after(std::chrono::milliseconds(10));
        m_timer.async_wait([self = shared_from_this()](Error e) {
            if (e || self->m_ended || self->m_closing) return;
            double silence = Clock::Real() - self->m_connection->LastReceive();
            if (silence > self->m_options.silence && !UnderDebugger())
                return self->End(NetError::Silence, "nothing came for " + std::to_string(std::lround(silence)) + " s");
            self->Guarded([&] { self->m_handler->Idle(*self->m_connection); });
            // If the handler threw, the session has ended, and the next tick stops at m_ended.
            self->Idle();
        });
    }

    // The first m_filled bytes are the start of an unfinished frame, and new ones go behind them.
    // With 20 left over, the buffer is sized to 65556 and the read begins at offset 20.
    void Read() {
        constexpr size_t AtOnce = 64 << 10;
        m_buffer.resize(m_filled + AtOnce);
        OnStream([this](auto& stream) {
            stream.async_read_some(
                asio::buffer(m_buffer.data() + m_filled, AtOnce), [self = shared_from_this()](Error e, size_t got) {
                    if (self->m_ended) return;
                    if (e)
                        return self->End(NetError::ClosedByPeer,
                                         e == asio::error::eof ? "the other side closed" : e.message());
                    // Reading goes on to notice the peer's close. m_filled stays as it is, so each
                    // read overwrites the one before.
                    if (self->m_closing) return self->Read();  // nobody takes it any more
                    self->m_filled += got;
                    self->m_connection->m_lastReceive = Clock::Real();
                    self->Guarded([&] { self->TakeFrames(); });
                    if (!self->m_ended) self->Read();
                });
        });
    }
    // The handler's FrameSize answers the length of the frame at the front, 0 if it is unfinished,
    // or a negative number if it is broken. With 100 bytes holding two frames of 40, both are
    // taken, the third call answers 0, and the last 20 bytes move to the front with m_filled at
    // 20.
    void TakeFrames() {
        size_t begin = 0;
        while (begin < m_filled) {
            std::span<const std::byte> left(m_buffer.data() + begin, m_filled - begin);
            long size = m_handler->FrameSize(left);
            // A size beyond the bytes at hand counts as broken too, so a handler must answer 0 for
            // an unfinished frame, not the length it expects.
            if (size < 0 || size > static_cast<long>(left.size()))
                return End(NetError::BrokenFrame, "a broken frame came");
            // The second condition bounds the buffer when a frame is never completed.
            if (static_cast<size_t>(size) > TcpConnection::LargestFrame ||
                (size == 0 && left.size() > TcpConnection::LargestFrame))
                return End(NetError::TooLarge, "a frame above 16 MiB came");
            if (size == 0) break;
            Frame frame{Bytes(left.begin(), left.begin() + size), m_connection->LastReceive()};
            begin += static_cast<size_t>(size);
            // False keeps the frame from the game. The handler is asked before the lock is taken,
            // so the game's calls don't wait for it.
            if (!m_handler->Arrived(frame)) continue;
            std::lock_guard lock(m_connection->m_lock);
            m_connection->m_received.push_back(std::move(frame));
        }
        std::copy(m_buffer.begin() + static_cast<std::ptrdiff_t>(begin),
                  m_buffer.begin() + static_cast<std::ptrdiff_t>(m_filled), m_buffer.begin());
        m_filled -= begin;
    }

    // The front frame must stay in place until the handler runs; push_back on a deque does not
    // move it.
    void Write() {
        OnStream([this](auto& stream) {
            asio::async_write(stream, asio::buffer(m_toSend.front()), [self = shared_from_this()](Error e, size_t) {
                if (self->m_ended) return;
                if (e) return self->End(NetError::ClosedByPeer, e.message());
                self->m_toSend.pop_front();
                if (!self->m_toSend.empty()) return self->Write();
                if (self->m_closing) self->Finish();
            });
        });
    }
    // The other side reads to the end and closes in turn; a socket closed with bytes unread would lose what was sent.
    void Finish() {
        Error ignored;
        m_socket.shutdown(tcp::socket::shutdown_send, ignored);
        // Takes the timer from Idle. If the peer closes sooner, Read ends the session; otherwise
        // it ends here after half a second.
        m_timer.expires_after(std::chrono::milliseconds(500));
        m_timer.async_wait([self = shared_from_this()](Error e) {
            if (!e) self->End(NetError::Closed, "closed");
        });
    }

    // An exception from a handler would otherwise leave context.run() and, escaping the thread,
    // terminate the program.
    void Guarded(const std::function<void()>& act) {
        try {
            act();
        } catch (const std::exception& e) {
            End(NetError::BrokenFrame, e.what());
        }
    }
    // The first call wins. The connection gets its reason before `done` runs, so that whoever
    // waits in Open finds it there. Cancelling and closing lets the waiting handlers finish and
    // release the session.
    void End(NetError reason, const std::string& why) {
        if (std::exchange(m_ended, true)) return;
        m_connection->End(reason, why);
        Error ignored;
        m_resolver.cancel();
        m_timer.cancel();
        m_socket.close(ignored);
        if (auto done = std::exchange(m_done, nullptr)) done();
    }

    IoThread& m_io;
    TcpOptions m_options;
    std::shared_ptr<TcpHandler> m_handler;
    std::shared_ptr<TcpConnection> m_connection;
    std::function<void()> m_done;  // after the attempt to connect
    std::string m_host;
    tcp::socket m_socket;
    std::optional<asio::ssl::context> m_context;
    std::optional<asio::ssl::stream<tcp::socket&>> m_tls;
    asio::steady_timer m_timer;
    tcp::resolver m_resolver;
    Bytes m_buffer;
    size_t m_filled = 0;
    std::deque<Bytes> m_toSend;
    bool m_begun = false, m_closing = false, m_ended = false;

    friend class TcpConnection;
};

// ---- the game's side

Routine<std::shared_ptr<TcpConnection>> TcpConnection::Open(std::string host, int port, TcpOptions options,
                                                            std::shared_ptr<TcpHandler> handler) {
    IoThread& io = TheIo();
    Answer<std::shared_ptr<TcpConnection>> answer;
    auto session = std::make_shared<TcpSession>(io, options, std::move(handler));
    auto connection = session->MakeConnection();
    // The handle moves on into `done`, so the attempt is not closed for want of a holder while it
    // runs. A failed attempt answers with a connection too, whose Reason tells why.
    asio::post(io.context, [&io, session, host, port, answer, connection]() mutable {
        session->Connect(host, port, [&io, answer, connection = std::move(connection)] {
            // Set runs as work of the runtime, not on the I/O thread.
            io.runtime.Post([answer, connection] { answer.Set(connection); });
        });
    });
    // The coroutine's frame lives through the wait and would hold both until it ends. From here
    // the I/O handlers keep the session, and `done` and then the answer keep the handle.
    session.reset();
    connection.reset();
    co_return co_await answer;
}

// A frame sent before the connection stands or after its end is dropped without a word.
void TcpConnection::Send(Bytes frame) {
    if (!m_connected) return;
    if (auto session = m_session.lock())
        asio::post(session->m_io.context,
                   [session, frame = std::move(frame)]() mutable { session->Send(std::move(frame)); });
}
// Does not ask whether the connection still stands, so frames that came before its end can still
// be taken.
bool TcpConnection::Next(Frame& frame) {
    std::lock_guard lock(m_lock);
    if (m_received.empty()) return false;
    frame = std::move(m_received.front());
    m_received.pop_front();
    return true;
}
// The reason stands and Send refuses at once, while frames posted earlier still leave before the
// session finishes.
void TcpConnection::Close(std::string why) {
    End(NetError::Closed, std::move(why));
    if (auto session = m_session.lock()) asio::post(session->m_io.context, [session] { session->Close(); });
}
void TcpConnection::Begin() {
    std::lock_guard lock(m_lock);
    // Silence is counted from here until the first bytes come.
    m_lastReceive = Clock::Real();
    // If a reason is there already, the connection was closed first and must not come up again.
    m_connected = m_reason == NetError::None;
}
void TcpConnection::End(NetError reason, std::string why) {  // the first reason counts
    std::lock_guard lock(m_lock);
    m_connected = false;
    if (m_reason != NetError::None) return;
    m_reason = reason;
    m_why = std::move(why);
}
NetError TcpConnection::Reason() const {
    std::lock_guard lock(m_lock);
    return m_reason;
}
std::string TcpConnection::Why() const {
    std::lock_guard lock(m_lock);
    return m_why;
}

// ---- server

struct TcpAcceptor : std::enable_shared_from_this<TcpAcceptor> {
    explicit TcpAcceptor(IoThread& io) : io(&io), acceptor(std::make_unique<tcp::acceptor>(io.context)) {}

    // Each accept starts the next. makeHandler runs on the I/O thread, and a connection has begun
    // before it is queued, so the game gets it ready for use.
    void Accept() {
        acceptor->async_accept([self = shared_from_this()](Error e, tcp::socket socket) {
            if (e || !self->acceptor) return;
            auto session = std::make_shared<TcpSession>(*self->io, self->options, self->makeHandler());
            auto connection = session->MakeConnection();
            session->Accept(std::move(socket));
            {
                std::lock_guard lock(self->lock);
                self->come.push_back(std::move(connection));
            }
            self->Accept();
        });
    }
    // Destroys the acceptor because TcpServer may hold this object longer than the io_context
    // lives. The waiting accept then finishes with an error and ends the chain.
    void Stop() {  // on the I/O thread
        stopped = true;
        acceptor.reset();
    }

    IoThread* io;
    std::unique_ptr<tcp::acceptor> acceptor;
    std::function<std::shared_ptr<TcpHandler>()> makeHandler;
    TcpOptions options;
    std::mutex lock;
    std::deque<std::shared_ptr<TcpConnection>> come;
    // Atomic, as the I/O thread writes it and ~TcpServer reads it.
    std::atomic<bool> stopped = false;
};

// Opens the port on the caller's thread. A failure is logged, not thrown: m_acceptor stays null,
// and Next gives nothing.
TcpServer::TcpServer(int port, std::function<std::shared_ptr<TcpHandler>()> makeHandler, TcpOptions options) {
    IoThread& io = TheIo();
    auto acceptor = std::make_shared<TcpAcceptor>(io);
    acceptor->makeHandler = std::move(makeHandler);
    acceptor->options = options;
    try {
        acceptor->acceptor->open(tcp::v4());
        // Lets a restarted server have its port while old connections linger in TIME_WAIT.
        acceptor->acceptor->set_option(tcp::acceptor::reuse_address(true));
        acceptor->acceptor->bind({asio::ip::address_v4::loopback(), static_cast<unsigned short>(port)});
        acceptor->acceptor->listen();
        // With port 0 the system chooses, so the real one is read back.
        m_port = acceptor->acceptor->local_endpoint().port();
    } catch (const std::exception& e) {
        LogError("Port " + std::to_string(port) + " can't be opened: " + e.what());
        return;
    }
    m_acceptor = acceptor;
    asio::post(io.context, [acceptor] {
        acceptor->io->AtEnd(acceptor, &TcpAcceptor::Stop);
        // If the game is ending, AtEnd has just run Stop and the acceptor is gone.
        if (acceptor->acceptor) acceptor->Accept();
    });
}
TcpServer::~TcpServer() {
    // Stop also runs when the I/O thread ends, and after that `io` must not be touched.
    if (m_acceptor && !m_acceptor->stopped)
        asio::post(m_acceptor->io->context, [acceptor = m_acceptor] { acceptor->Stop(); });
}
std::shared_ptr<TcpConnection> TcpServer::Next() {
    if (!m_acceptor) return nullptr;
    std::lock_guard lock(m_acceptor->lock);
    if (m_acceptor->come.empty()) return nullptr;
    auto connection = std::move(m_acceptor->come.front());
    m_acceptor->come.pop_front();
    return connection;
}

// ---- ping

namespace {

// One measurement, by an ICMP echo where the system allows it, else by the time of a TCP connect.
// An answer, a failure, the limit or the game's end, whichever comes first, settles it through
// End.
struct Pinger : std::enable_shared_from_this<Pinger> {
    Pinger(IoThread& io, Answer<std::optional<int>> answer)
        : io(io), answer(std::move(answer)), resolver(io.context), timer(io.context), echo(io.context),
          socket(io.context) {}

    void Start(const std::string& host, double limit) {
        io.AtEnd(shared_from_this(), &Pinger::GiveUp);
        timer.expires_after(Length(limit));
        // A cancelled timer comes here too, but End has then run already and ignores it.
        timer.async_wait([self = shared_from_this()](Error) { self->End(std::nullopt); });
        resolver.async_resolve(host, "443", [self = shared_from_this()](Error e, tcp::resolver::results_type found) {
            if (e || self->ended) return self->End(std::nullopt);
            tcp::endpoint to = *found.begin();
            // The lookup counts towards the limit but not towards the result.
            self->began = Clock::Real();
            // Connect serves IPv6 and an echo that could not be sent. An echo that was sent and
            // gets no reply runs into the limit instead.
            if (!to.address().is_v4() || !self->Echo(to.address())) self->Connect(to);
        });
    }
    bool Echo(const asio::ip::address& to) {
        Error e;
        // On Linux a datagram socket for ICMP needs no root, but the system may still refuse it,
        // and then Start falls back to TCP.
        echo.open({AF_INET, IPPROTO_ICMP}, e);
        if (e) return false;
        static constexpr unsigned char request[8] = {8, 0, 0xf7, 0xff};  // an echo request with its sum
        asio::ip::udp::endpoint address(to, 0);
        echo.send_to(asio::buffer(request), asio::generic::datagram_protocol::endpoint(address.data(), address.size()),
                     0, e);
        if (e) return false;
        echo.async_receive(asio::buffer(reply), [self = shared_from_this()](Error e, size_t) { self->Answered(!e); });
        return true;
    }
    void Connect(const tcp::endpoint& to) {  // a refusal has gone there and back too
        socket.async_connect(
            to, [self = shared_from_this()](Error e) { self->Answered(!e || e == asio::error::connection_refused); });
    }
    // Seconds become whole milliseconds, so 0.0236 s gives 24.
    void Answered(bool good) {
        End(good ? std::optional(static_cast<int>(std::lround((Clock::Real() - began) * 1000))) : std::nullopt);
    }
    void GiveUp() { End(std::nullopt); }
    void End(std::optional<int> milliseconds) {
        if (std::exchange(ended, true)) return;
        Error ignored;
        resolver.cancel();
        timer.cancel();
        echo.close(ignored);
        socket.close(ignored);
        // Copies the answer and not the Pinger, so the runtime's work does not hold its sockets.
        io.runtime.Post([answer = answer, milliseconds] { answer.Set(milliseconds); });
    }

    IoThread& io;
    Answer<std::optional<int>> answer;
    tcp::resolver resolver;
    asio::steady_timer timer;
    asio::generic::datagram_protocol::socket echo;
    tcp::socket socket;
    std::array<std::byte, 64> reply;
    double began = 0;
    bool ended = false;
};

}  // namespace

// Empty if the host is not found, gives no answer within `limit` seconds or the game ends first.
Routine<std::optional<int>> Ping(std::string host, double limit) {
    IoThread& io = TheIo();
    Answer<std::optional<int>> answer;
    asio::post(io.context,
               [pinger = std::make_shared<Pinger>(io, answer), host, limit] { pinger->Start(host, limit); });
    co_return co_await answer;
}

}  // namespace engine
