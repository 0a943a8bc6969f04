/*
 * Carries links over TCP and TLS with Asio, split between the links' owners and one I/O thread. An
 * owner's call on a SocketLink is posted to its SocketSession, which does the work on the socket
 * and reports back through the link's own methods. An Acceptor makes such sessions for incoming
 * sockets and leaves their links in a locked queue, which SocketListener::Next empties. The
 * owner's objects point weakly to the I/O objects and may outlive them, while a session lives as
 * long as a handler waits for it. Objects registered with AtEnd are told when the transport goes.
 */
#include "engine/net/SocketTransport.h"

#include <boost/asio.hpp>
#include <boost/asio/ssl.hpp>
#include <condition_variable>
#include <thread>

#include "engine/base/Clock.h"

namespace engine {

namespace asio = boost::asio;
using asio::ip::tcp;
using Error = boost::system::error_code;
using namespace std::chrono_literals;

// Runs the sockets of one transport.
class IoThread {
public:
    IoThread() : m_thread([this] { Run(); }) {}
    // Runs on the owner's thread, so the ends are posted: m_ends and the sessions belong to the
    // I/O thread. With the work guard gone, run() returns after the last handler; if that takes
    // over a second, stop() breaks off the rest.
    ~IoThread() {
        asio::post(context, [this] {
            m_ending = true;
            for (auto& [object, end] : m_ends)
                if (auto living = object.lock()) end();
        });
        m_work.reset();
        std::unique_lock lock(m_lock);
        m_finished.wait_for(lock, 1s, [this] { return m_done; });
        // Run takes this lock to set m_done, so joining while holding it could wait for ever.
        lock.unlock();
        context.stop();
        m_thread.join();
    }

    // On the I/O thread: `end` runs when the transport is destroyed, if the object still lives.
    template<class T> void AtEnd(const std::shared_ptr<T>& object, void (T::*end)()) {
        // The destructor's loop is under way or over and would miss the object, and adding to
        // m_ends inside that loop would invalidate its iterators.
        if (m_ending) return ((*object).*end)();
        // Dead entries are swept just when the vector would have to grow. With 8 of 8 places taken
        // and 5 expired, 3 remain and the new one fits without an allocation.
        if (m_ends.size() == m_ends.capacity()) std::erase_if(m_ends, [](const auto& e) { return e.first.expired(); });
        // A strong pointer here would keep the object alive until the transport ends; the raw one
        // is used while the weak one is locked.
        m_ends.emplace_back(object, [raw = object.get(), end] { (raw->*end)(); });
    }

    asio::io_context context{1};

private:
    void Run() {
        context.run();
        std::lock_guard lock(m_lock);
        m_done = true;
        m_finished.notify_all();
    }

    std::vector<std::pair<std::weak_ptr<void>, std::function<void()>>> m_ends;
    bool m_ending = false;
    std::mutex m_lock;
    std::condition_variable m_finished;
    bool m_done = false;
    // Without it run() would return at once, before the first socket gives it work.
    asio::executor_work_guard<asio::io_context::executor_type> m_work{context.get_executor()};
    // Declared last, so that the thread starts when all that Run uses has been constructed.
    std::thread m_thread;
};

namespace {

constexpr auto PollInterval = 50ms;
constexpr auto CloseLimit = 2s;  // for the peer to read the rest and close in turn
constexpr auto AcceptRetry = 100ms;
constexpr size_t MostWaitingLinks = 256;  // accepted and not yet taken; further ones are closed at once

// A socket that serves both families shows a local IPv4 peer as ::ffff:127.0.0.1. As IPv6 that is
// not loopback, which is ::1 alone, so it is unwrapped first.
bool IsLoopback(const asio::ip::address& address) {
    if (address.is_v6() && address.to_v6().is_v4_mapped())
        return asio::ip::make_address_v4(asio::ip::v4_mapped, address.to_v6()).is_loopback();
    return address.is_loopback();
}

// Always asks for TLS even on this machine, UnlessLoopback leaves it out there, and any other
// value means plain TCP.
bool NeedsTls(Tls tls, const asio::ip::address& peer) {
    return tls == Tls::Always || (tls == Tls::UnlessLoopback && !IsLoopback(peer));
}

std::shared_ptr<asio::ssl::context> MakeTlsContext(asio::ssl::context::method method) {
    auto context = std::make_shared<asio::ssl::context>(method);
    context->set_options(asio::ssl::context::no_tlsv1 | asio::ssl::context::no_tlsv1_1);
    return context;
}

class SocketSession;

// The owner's side of a connection. It may outlive the I/O thread, so it holds nothing of Asio.
class SocketLink : public Link {
public:
    SocketLink(LinkOptions options, std::shared_ptr<LinkProtocol> protocol)
        : Link(std::move(options), std::move(protocol)) {}
    double Now() const override { return Clock::Real(); }

private:
    friend class SocketSession;
    void Write(Bytes bytes) override;
    void Shut(Unsent unsent) override;

    // Weak, because the session owns the link. Once the session is gone, Write and Shut do
    // nothing.
    std::weak_ptr<SocketSession> m_session;
};

// The I/O thread's side of a connection, kept alive by the handlers that wait for its socket.
class SocketSession : public std::enable_shared_from_this<SocketSession> {
public:
    SocketSession(IoThread& io, LinkOptions options, std::shared_ptr<LinkProtocol> protocol)
        : m_io(io), m_link(std::make_shared<SocketLink>(std::move(options), std::move(protocol))), m_socket(io.context),
          m_timer(io.context), m_resolver(io.context) {}

    // Not done in the constructor, where weak_from_this() is still empty. It has to come before
    // the link is used, or the link can't reach its session.
    std::shared_ptr<Link> MakeHandle() {
        m_link->m_session = weak_from_this();
        return SocketLink::ClosingHandle(m_link);
    }
    // The captured pointer keeps the session until the work has run. One thread runs all such
    // work, so the session's state needs no lock.
    void Post(std::function<void(SocketSession&)> work) {  // any thread
        asio::post(m_io.context, [self = shared_from_this(), work = std::move(work)] { work(*self); });
    }

    // One limit spans the lookup, the TCP connect and the TLS handshake, since Poll takes the
    // timer over after all three. A limit of 2.5 s becomes 2500 ms.
    void Connect(const NetAddress& to) {
        m_io.AtEnd(shared_from_this(), &SocketSession::TransportEnds);
        m_timer.expires_after(std::chrono::milliseconds(static_cast<int64_t>(m_link->Options().connect * 1000)));
        m_timer.async_wait([self = shared_from_this(), to](Error e) {
            // m_open is checked because the timer may run out just before the link opens, with
            // this handler already queued.
            if (!e && !self->m_open) self->Fail(NetError::NotConnected, to.Text() + " does not answer");
        });
        m_resolver.async_resolve(to.host, std::to_string(to.port),
                                 [self = shared_from_this(), to](Error e, const tcp::resolver::results_type& found) {
                                     if (e) return self->Fail(NetError::NotFound, to.host + " is not found");
                                     // The limit may have passed while a good answer was queued,
                                     // and connecting then would open the closed socket again.
                                     if (!self->m_ended) self->ConnectTo(to, found);
                                 });
    }

    // The link counts as connected during the TLS handshake, so that its owner's limits cover that time too.
    void Accept(tcp::socket socket, const asio::ip::address& peer, std::shared_ptr<asio::ssl::context> tlsContext) {
        m_socket = std::move(socket);
        m_link->Begin(peer.to_string(), 0);
        m_io.AtEnd(shared_from_this(), &SocketSession::TransportEnds);
        Poll();
        if (!NeedsTls(m_link->Options().tls, peer)) return Open();
        m_tlsContext = std::move(tlsContext);
        m_tls.emplace(m_socket, *m_tlsContext);
        m_tls->async_handshake(asio::ssl::stream_base::server, [self = shared_from_this()](Error e) {
            e ? self->Fail(NetError::Untrusted, "the TLS handshake failed: " + e.message()) : self->Open();
        });
    }

    // Bytes that come before Open wait in m_toSend, and Open's call to Write sends them. After
    // Close nothing more is taken.
    void Send(const Bytes& bytes) {
        if (m_ended || m_closing) return;
        m_toSend.insert(m_toSend.end(), bytes.begin(), bytes.end());
        Write();
    }
    // A link that is not open yet has nothing under way, so it is dropped. Otherwise the timer
    // changes its task: setting it cancels the waiting poll, and m_closing keeps Poll from
    // starting another. Reading goes on, so the peer's own close can end the session before the
    // limit does.
    void Close() {  // once all has left
        if (m_ended || std::exchange(m_closing, true)) return;
        if (!m_open) return Abort();
        m_timer.expires_after(CloseLimit);
        m_timer.async_wait([self = shared_from_this()](Error e) {
            if (!e) self->Abort();
        });
        Write();
    }
    // Cancelling and closing makes the waiting handlers finish with an error and let go of the
    // session, which is then freed.
    void Abort() {
        if (std::exchange(m_ended, true)) return;
        Error ignored;
        m_resolver.cancel();
        m_timer.cancel();
        m_socket.close(ignored);
    }

private:
    template<class F> void OnStream(F act) { m_tls ? act(*m_tls) : act(m_socket); }
    // Goes through the link, not straight to the session's Close, so that the link is given the
    // reason.
    void TransportEnds() { m_link->Close("the program ends"); }
    void Fail(NetError reason, std::string why) {
        m_link->Fail(reason, std::move(why));
        Abort();
    }

    // The addresses found are tried in turn. Whether TLS is needed depends on the one that
    // answered, not on the name.
    void ConnectTo(const NetAddress& to, const tcp::resolver::results_type& found) {
        asio::async_connect(
            m_socket, found,
            [self = shared_from_this(), to, began = Clock::Real()](Error e, const tcp::endpoint& peer) {
                if (e) return self->Fail(NetError::NotConnected, to.Text() + " can't be reached: " + e.message());
                // The time is taken here, before the handshake, so it covers the TCP connect
                // without the lookup or TLS.
                auto begin = [self, address = peer.address().to_string(), took = Clock::Real() - began] {
                    self->m_link->Begin(address, took);
                    self->Poll();
                    self->Open();
                };
                NeedsTls(self->m_link->Options().tls, peer.address()) ? self->Verify(to.host, begin) : begin();
            });
    }

    // Runs `then` once the peer's certificate is trusted and names the host. The trust file adds
    // to the system's certificates and does not replace them.
    void Verify(const std::string& host, std::function<void()> then) {
        const std::string& trustFile = m_link->Options().trustFile;
        try {
            m_tlsContext = MakeTlsContext(asio::ssl::context::tls_client);
            m_tlsContext->set_default_verify_paths();
            if (!trustFile.empty()) m_tlsContext->load_verify_file(trustFile);
            m_tls.emplace(m_socket, *m_tlsContext);
            m_tls->set_verify_mode(asio::ssl::verify_peer);
            m_tls->set_verify_callback(asio::ssl::host_name_verification(host));
            // Tells the server which name is wanted, so that one with several certificates can
            // pick the right one.
            SSL_set_tlsext_host_name(m_tls->native_handle(), host.c_str());
        } catch (const std::exception& e) {
            return Fail(NetError::Untrusted, "the trusted certificates " + trustFile + " can't be read: " + e.what());
        }
        m_tls->async_handshake(asio::ssl::stream_base::client, [self = shared_from_this(), host, then](Error e) {
            if (!e) return then();
            // The certificate's own fault says more than the handshake's error. X509_V_OK means
            // that something else broke, such as the connection.
            const long doubt = SSL_get_verify_result(self->m_tls->native_handle());  // as an expired certificate
            self->Fail(NetError::Untrusted,
                       host + " could not prove who it is: " +
                           (doubt == X509_V_OK ? e.message() : X509_verify_cert_error_string(doubt)));
        });
    }

    // Plain and TLS links of both sides come through here. An Abort may have run while the
    // handshake's handler was queued, hence the check.
    void Open() {
        if (m_ended) return;
        m_open = true;
        Error ignored;
        m_socket.set_option(tcp::no_delay(true), ignored);
        Read();
        Write();
    }

    // Starts itself again after each tick. While closing, the timer belongs to Close, and another
    // poll would cancel its limit.
    void Poll() {
        if (m_ended || m_closing) return;
        m_timer.expires_after(PollInterval);
        m_timer.async_wait([self = shared_from_this()](Error e) {
            if (e) return;
            self->m_link->Poll();
            self->Poll();
        });
    }

    // One read at a time, all into the same buffer, so the span given to Receive holds good until
    // Receive returns; the next read overwrites it.
    void Read() {
        OnStream([this](auto& stream) {
            stream.async_read_some(asio::buffer(m_buffer), [self = shared_from_this()](Error e, size_t count) {
                if (e) return self->Fail(NetError::ClosedByPeer, "the other side closed the connection");
                self->m_link->Receive(std::span(self->m_buffer).first(count));
                self->Read();
            });
        });
    }

    // One batch is in flight at a time. If A is being written when B and C are sent, both gather
    // in m_toSend; A's handler clears m_sending and calls Write, which swaps them in and sends B
    // and C together. When nothing is left and the link is closing, the same call shuts the
    // sending half.
    void Write() {
        if (!m_open || m_ended || !m_sending.empty()) return;
        if (m_toSend.empty()) {
            // Only the sending half: closing a socket with unread bytes resets it, and the peer loses what was sent.
            Error ignored;
            if (m_closing) m_socket.shutdown(tcp::socket::shutdown_send, ignored);
            return;
        }
        m_sending.swap(m_toSend);
        OnStream([this](auto& stream) {
            asio::async_write(stream, asio::buffer(m_sending), [self = shared_from_this()](Error e, size_t count) {
                if (e) return;  // the read ends the link, after it has taken what the peer sent last
                self->m_link->Written(count);
                self->m_sending.clear();
                self->Write();
            });
        });
    }

    IoThread& m_io;
    std::shared_ptr<SocketLink> m_link;
    tcp::socket m_socket;
    std::shared_ptr<asio::ssl::context> m_tlsContext;
    // Refers to m_socket, so it is declared after it and destroyed before it.
    std::optional<asio::ssl::stream<tcp::socket&>> m_tls;
    asio::steady_timer m_timer;  // the limit of the connect, then the polls, then the limit of the close
    tcp::resolver m_resolver;
    std::array<std::byte, 16 << 10> m_buffer;
    // m_sending must not change until its write is done, so new bytes go to m_toSend.
    Bytes m_sending, m_toSend;
    bool m_open = false, m_closing = false, m_ended = false;
};

void SocketLink::Write(Bytes bytes) {
    if (auto session = m_session.lock()) session->Post([bytes = std::move(bytes)](SocketSession& s) { s.Send(bytes); });
}

// Deliver lets the queued bytes leave first; otherwise the socket closes at once and they are
// dropped.
void SocketLink::Shut(Unsent unsent) {
    if (auto session = m_session.lock())
        session->Post(unsent == Unsent::Deliver ? &SocketSession::Close : &SocketSession::Abort);
}

// Accepted links on their way from the I/O thread to the listener's owner.
struct Arrivals {
    std::mutex lock;
    std::deque<std::shared_ptr<Link>> links;
};

// The I/O thread's side of a listener.
class Acceptor : public std::enable_shared_from_this<Acceptor> {
public:
    Acceptor(IoThread& io, LinkOptions options, Transport::MakeProtocol makeProtocol)
        : m_io(io), m_options(std::move(options)), m_makeProtocol(std::move(makeProtocol)), m_acceptor(io.context),
          m_retry(io.context) {}

    // Runs on the caller's thread, so that a bad address, certificate or port is thrown out of
    // Listen. The first address found is the one used. The certificate is loaded before the bind,
    // so its failure leaves no port taken.
    int Open(const NetAddress& at) {  // answers the port
        try {
            const tcp::endpoint endpoint =
                *tcp::resolver(m_io.context).resolve(at.host, std::to_string(at.port)).begin();
            if (NeedsTls(m_options.tls, endpoint.address())) LoadCertificate(at);
            m_acceptor = tcp::acceptor(m_io.context, endpoint);
        } catch (const boost::system::system_error& e) {
            throw ListenError("Can't listen on " + at.Text() + ": " + e.code().message());
        }
        // Asked of the socket, because with port 0 the system chooses one.
        const int port = m_acceptor.local_endpoint().port();
        // From here on the acceptor belongs to the I/O thread. If the transport is ending, AtEnd
        // calls Stop at once and Accept finds the acceptor closed.
        asio::post(m_io.context, [self = shared_from_this()] {
            self->m_io.AtEnd(self, &Acceptor::Stop);
            self->Accept();
        });
        return port;
    }
    void PostStop() {
        asio::post(m_io.context, [self = shared_from_this()] { self->Stop(); });
    }

    const std::shared_ptr<Arrivals> arrivals = std::make_shared<Arrivals>();

private:
    // Called when the address listened on needs TLS. Otherwise m_tlsContext stays null, and Admit
    // turns away peers that would need it.
    void LoadCertificate(const NetAddress& at) {
        if (m_options.certificateFile.empty() || m_options.keyFile.empty())
            throw ListenError("Listening on " + at.Text() + " needs a certificate and its key");
        m_tlsContext = MakeTlsContext(asio::ssl::context::tls_server);
        for (const std::string& file : {m_options.certificateFile, m_options.keyFile})
            if (!std::filesystem::exists(file)) throw ListenError("There is no file " + file);
        Error e;
        m_tlsContext->use_certificate_chain_file(m_options.certificateFile, e);
        if (e) throw ListenError("The certificate " + m_options.certificateFile + " can't be used: " + e.message());
        m_tlsContext->use_private_key_file(m_options.keyFile, asio::ssl::context::pem, e);
        if (e) throw ListenError("The key " + m_options.keyFile + " can't be used: " + e.message());
    }

    // Keeps one accept waiting and starts the next from its handler. Stop closes the acceptor,
    // which ends the chain and releases this object.
    void Accept() {
        if (!m_acceptor.is_open()) return;
        m_acceptor.async_accept([self = shared_from_this()](Error e, tcp::socket socket) {
            if (!self->m_acceptor.is_open()) return;
            if (!e) {
                self->Admit(std::move(socket));
                return self->Accept();
            }
            // Out of file descriptors, say: trying again at once would spin.
            self->m_retry.expires_after(AcceptRetry);
            self->m_retry.async_wait([self](Error) { self->Accept(); });
        });
    }
    // An early return destroys the socket and so closes it. The lock is held to the end, so the
    // owner can't take a link before session->Accept has begun it. m_makeProtocol runs under that
    // lock too, on the I/O thread, and must not call Next on this listener.
    void Admit(tcp::socket socket) {
        Error e;
        const asio::ip::address peer = socket.remote_endpoint(e).address();
        std::lock_guard lock(arrivals->lock);
        if (e || arrivals->links.size() >= MostWaitingLinks || (NeedsTls(m_options.tls, peer) && !m_tlsContext)) return;
        auto session = std::make_shared<SocketSession>(m_io, m_options, m_makeProtocol());
        arrivals->links.push_back(session->MakeHandle());
        session->Accept(std::move(socket), peer, m_tlsContext);
    }
    void Stop() {
        Error ignored;
        m_acceptor.close(ignored);
        m_retry.cancel();
    }

    IoThread& m_io;
    LinkOptions m_options;
    Transport::MakeProtocol m_makeProtocol;
    tcp::acceptor m_acceptor;
    asio::steady_timer m_retry;
    std::shared_ptr<asio::ssl::context> m_tlsContext;
};

class SocketListener : public LinkListener {
public:
    SocketListener(const std::shared_ptr<Acceptor>& acceptor, int port)
        : m_acceptor(acceptor), m_arrivals(acceptor->arrivals), m_port(port) {}
    ~SocketListener() override {
        if (auto acceptor = m_acceptor.lock()) acceptor->PostStop();
    }

    // Does not wait: null means that no link is there now.
    std::shared_ptr<Link> Next() override {
        std::lock_guard lock(m_arrivals->lock);
        if (m_arrivals->links.empty()) return nullptr;
        auto link = std::move(m_arrivals->links.front());
        m_arrivals->links.pop_front();
        return link;
    }
    int Port() const override { return m_port; }

private:
    std::weak_ptr<Acceptor> m_acceptor;
    std::shared_ptr<Arrivals> m_arrivals;
    int m_port;
};

}  // namespace

// Takes a numeric address; a name such as localhost does not parse and gives false.
bool IsLoopbackAddress(std::string_view address) {
    Error e;
    const asio::ip::address parsed = asio::ip::make_address(std::string(address), e);
    return !e && IsLoopback(parsed);
}

// Defaulted here, where IoThread is complete, as unique_ptr needs that to delete it.
SocketTransport::SocketTransport() = default;
SocketTransport::~SocketTransport() = default;

double SocketTransport::Now() const { return Clock::Real(); }

std::shared_ptr<Link> SocketTransport::Connect(const NetAddress& to, LinkOptions options,
                                               std::shared_ptr<LinkProtocol> protocol) {
    auto session = std::make_shared<SocketSession>(Io(), std::move(options), std::move(protocol));
    auto link = session->MakeHandle();
    // The posted work holds the session after this function returns, and then the handlers that
    // Connect starts do.
    session->Post([to](SocketSession& s) { s.Connect(to); });
    return link;
}

std::unique_ptr<LinkListener> SocketTransport::Listen(const NetAddress& at, LinkOptions options,
                                                      MakeProtocol makeProtocol) {
    auto acceptor = std::make_shared<Acceptor>(Io(), std::move(options), std::move(makeProtocol));
    const int port = acceptor->Open(at);
    return std::make_unique<SocketListener>(acceptor, port);
}

// Created without a lock, so Connect and Listen must not run on two threads at once.
IoThread& SocketTransport::Io() {
    if (!m_io) m_io = std::make_unique<IoThread>();
    return *m_io;
}

}  // namespace engine
