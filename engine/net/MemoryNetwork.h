#pragma once
// A network in memory with a clock that its owner advances, so that clients and servers in one process can be stepped
// in turn and repeatably, over links that are slow, stall or break. As on TCP, bytes keep their order and none is lost
// while a link stands. One thread only.
//
//   MemoryNetwork network(seed);
//   auto phone = network.AddHost();
//   UseTransport(phone);                     // in the client's game; the server gets a host of its own
//   phone->up = phone->down = {.delay = 0.05, .jitter = 0.02};
//   network.Advance(Clock::TickLength);      // between the steps of the games
#include "engine/net/Transport.h"

namespace engine {

struct MemoryWires;

// One machine of the network. Its conditions apply to the links that it has opened, not to those that it accepted.
class MemoryHost : public Transport, public std::enable_shared_from_this<MemoryHost> {
public:
    struct Path {
        double delay = 0;         // seconds, one way
        double jitter = 0;        // the delay varies evenly by up to this much, in both directions
        double stalledUntil = 0;  // nothing arrives before this time
    };

    MemoryHost(std::shared_ptr<MemoryWires> wires, std::string address);

    double Now() const override;
    // Listeners are told apart by their port alone.
    std::shared_ptr<Link> Connect(const NetAddress& to, LinkOptions options,
                                  std::shared_ptr<LinkProtocol> protocol) override;
    std::unique_ptr<LinkListener> Listen(const NetAddress& at, LinkOptions options, MakeProtocol makeProtocol) override;

    void Stall(double seconds);  // both directions; a long stall is a connection that dies without a word
    void Cut();                  // both ends see the link closed at once, and what was under way is lost
    const std::string& Address() const { return m_address; }

    Path up, down;       // from and to this host
    bool online = true;  // offline, its connects are refused

private:
    std::shared_ptr<MemoryWires> m_wires;
    std::string m_address;
};

class MemoryNetwork {
public:
    explicit MemoryNetwork(uint64_t seed = 1);
    ~MemoryNetwork();
    MemoryNetwork(const MemoryNetwork&) = delete;

    std::shared_ptr<MemoryHost> AddHost(std::string address = "127.0.0.1");
    // Moves the clock and does what an I/O thread would: connects, deliveries, keep-alives, time limits.
    void Advance(double seconds);
    double Now() const;

private:
    std::shared_ptr<MemoryWires> m_wires;
};

}  // namespace engine
