#include "engine/net/MemoryNetwork.h"

#include <limits>
#include <map>

#include "engine/base/Random.h"

namespace engine {

namespace {
constexpr double Never = std::numeric_limits<double>::infinity();
constexpr int FirstFreePort = 49152;

class MemoryLink;
class MemoryListener;
}  // namespace

// What the hosts of one network share.
struct MemoryWires {
    explicit MemoryWires(uint64_t seed) : dice(seed) {}

    double now = 0;
    Random dice;
    std::map<int, MemoryListener*> listeners;
    std::vector<std::shared_ptr<MemoryLink>> links;  // both ends of each, until they have nothing more to deliver
};

namespace {

// One end of a connection, with what it has sent and the other end has not yet received.
class MemoryLink : public Link, public std::enable_shared_from_this<MemoryLink> {
public:
    // `opener` is the host that connected; `path` is its direction in which this end sends.
    MemoryLink(std::shared_ptr<MemoryWires> wires, std::shared_ptr<const MemoryHost> opener,
               const MemoryHost::Path& path, LinkOptions options, std::shared_ptr<LinkProtocol> protocol)
        : Link(std::move(options), std::move(protocol)), m_wires(std::move(wires)), m_opener(std::move(opener)),
          m_path(path) {}

    double Now() const override { return m_wires->now; }

    std::shared_ptr<Link> Join() {  // the network; answers the owner's handle
        m_wires->links.push_back(shared_from_this());
        return ClosingHandle(shared_from_this());
    }
    void StartConnect(NetAddress to) {
        m_to = std::move(to);
        m_began = Now();
        m_underWay.push_back({Segment::Connect, Now() + Delay(m_opener->up) + Delay(m_opener->down), {}});
    }

    double NextArrival() const {
        return m_underWay.empty() ? Never : std::max(m_underWay.front().due, m_path.stalledUntil);
    }
    void DeliverNext();

    void Watch() {
        if (!Connected() && !Ended() && Now() - m_began > Options().connect)
            Fail(NetError::NotConnected, m_to.Text() + " does not answer");
        Poll();
    }
    void CutIfOpenedBy(const MemoryHost& host) {
        if (m_opener.get() != &host) return;
        Fail(NetError::ClosedByPeer, "the connection was cut");
        m_underWay.clear();
    }
    bool Finished() const { return Ended() && m_underWay.empty(); }

private:
    struct Segment {
        enum { Connect, Data, Close } kind;
        double due;
        Bytes bytes;
    };

    double Delay(const MemoryHost::Path& path) const {
        return std::max(0.0, path.delay + path.jitter * (2 * m_wires->dice.Unit() - 1));
    }
    void Write(Bytes bytes) override { m_underWay.push_back({Segment::Data, Now() + Delay(m_path), std::move(bytes)}); }
    void Shut(Unsent unsent) override {
        if (unsent == Unsent::Drop) m_underWay.clear();
        m_underWay.push_back({Segment::Close, Now() + Delay(m_path), {}});
    }
    void FinishConnect();

    std::shared_ptr<MemoryWires> m_wires;
    std::shared_ptr<const MemoryHost> m_opener;
    const MemoryHost::Path& m_path;
    std::weak_ptr<MemoryLink> m_other;
    std::deque<Segment> m_underWay;
    NetAddress m_to;
    double m_began = 0;
};

class MemoryListener : public LinkListener {
public:
    MemoryListener(std::shared_ptr<MemoryWires> wires, NetAddress at, LinkOptions options,
                   Transport::MakeProtocol makeProtocol)
        : at(std::move(at)), options(std::move(options)), makeProtocol(std::move(makeProtocol)),
          m_wires(std::move(wires)) {
        m_wires->listeners[Port()] = this;
    }
    ~MemoryListener() override { m_wires->listeners.erase(at.port); }

    std::shared_ptr<Link> Next() override {
        if (arrivals.empty()) return nullptr;
        auto link = std::move(arrivals.front());
        arrivals.pop_front();
        return link;
    }
    int Port() const final { return at.port; }

    const NetAddress at;
    const LinkOptions options;
    const Transport::MakeProtocol makeProtocol;
    std::deque<std::shared_ptr<Link>> arrivals;

private:
    std::shared_ptr<MemoryWires> m_wires;
};

void MemoryLink::DeliverNext() {
    const Segment segment = std::move(m_underWay.front());
    m_underWay.pop_front();
    if (segment.kind == Segment::Connect) return FinishConnect();
    Written(segment.bytes.size());
    const auto other = m_other.lock();
    if (!other) return;
    if (segment.kind == Segment::Data) return other->Receive(segment.bytes);
    other->Fail(NetError::ClosedByPeer, "the other side closed the connection");
}

void MemoryLink::FinishConnect() {
    if (Ended()) return;
    const auto found = m_wires->listeners.find(m_to.port);
    if (!m_opener->online || found == m_wires->listeners.end())
        return Fail(NetError::NotConnected, m_to.Text() + " can't be reached: Connection refused");

    MemoryListener& listener = *found->second;
    auto other =
        std::make_shared<MemoryLink>(m_wires, m_opener, m_opener->down, listener.options, listener.makeProtocol());
    m_other = other;
    other->m_other = weak_from_this();
    Begin(listener.at.host, Now() - m_began);
    other->Begin(m_opener->Address(), 0);
    listener.arrivals.push_back(other->Join());
}

}  // namespace

MemoryHost::MemoryHost(std::shared_ptr<MemoryWires> wires, std::string address)
    : m_wires(std::move(wires)), m_address(std::move(address)) {}

double MemoryHost::Now() const { return m_wires->now; }

std::shared_ptr<Link> MemoryHost::Connect(const NetAddress& to, LinkOptions options,
                                          std::shared_ptr<LinkProtocol> protocol) {
    auto link = std::make_shared<MemoryLink>(m_wires, shared_from_this(), up, std::move(options), std::move(protocol));
    link->StartConnect(to);
    return link->Join();
}

std::unique_ptr<LinkListener> MemoryHost::Listen(const NetAddress& at, LinkOptions options, MakeProtocol makeProtocol) {
    int port = at.port ? at.port : FirstFreePort;
    while (!at.port && m_wires->listeners.contains(port)) ++port;
    if (m_wires->listeners.contains(port))
        throw ListenError("Can't listen on " + at.Text() + ": Address already in use");
    return std::make_unique<MemoryListener>(m_wires, NetAddress{m_address, port}, std::move(options),
                                            std::move(makeProtocol));
}

void MemoryHost::Stall(double seconds) { up.stalledUntil = down.stalledUntil = Now() + seconds; }

void MemoryHost::Cut() {
    for (const auto& link : m_wires->links) link->CutIfOpenedBy(*this);
}

MemoryNetwork::MemoryNetwork(uint64_t seed) : m_wires(std::make_shared<MemoryWires>(seed)) {}

MemoryNetwork::~MemoryNetwork() { m_wires->links.clear(); }  // they point back to the wires

std::shared_ptr<MemoryHost> MemoryNetwork::AddHost(std::string address) {
    return std::make_shared<MemoryHost>(m_wires, std::move(address));
}

void MemoryNetwork::Advance(double seconds) {
    auto& links = m_wires->links;
    const double end = m_wires->now + seconds;
    // Each segment arrives at its own time, so a measured round trip does not depend on the length of the steps.
    while (!links.empty()) {
        MemoryLink& first = **std::min_element(links.begin(), links.end(), [](const auto& a, const auto& b) {
            return a->NextArrival() < b->NextArrival();
        });
        if (first.NextArrival() > end) break;
        m_wires->now = std::max(m_wires->now, first.NextArrival());
        first.DeliverNext();
    }
    m_wires->now = end;
    for (const auto& link : links) link->Watch();
    std::erase_if(links, [](const auto& link) { return link->Finished(); });
}

double MemoryNetwork::Now() const { return m_wires->now; }

}  // namespace engine
