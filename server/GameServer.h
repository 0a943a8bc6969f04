#pragma once
// The game server: accounts, their economy and the relay of their matches behind one port. It is a running game of its
// own (tables, dice, clock) and works only inside Step, on one thread. ServerThread steps it beside a game,
// MemoryServer in a test.
#include <list>

#include "server/AddressLimits.h"
#include "server/Connection.h"
#include "server/Matches/Matchmaker.h"
#include "server/Matches/Relay.h"
#include "server/ServerOptions.h"
#include "server/Store/AccountStore.h"

namespace Server {

class Transaction;

class GameServer {
public:
    // Without a transport it listens on a socket. Throws a std::runtime_error whose message is meant for the user when
    // the port is taken, the database can't be used or no season runs.
    GameServer(std::shared_ptr<const Content> content, ServerOptions options,
               std::shared_ptr<Transport> transport = {});
    ~GameServer();  // tells all clients that the server stops

    // Takes new connections, answers what has arrived and does the periodic work. False when no message had come.
    bool Step();
    std::chrono::milliseconds IdlePause() const;  // how long to wait after a step that found no message

    NetAddress Address() const { return {m_options.listen.host, m_listener->Port()}; }
    NetAddress PublicAddress() const { return m_options.address.value_or(Address()); }
    const ServerOptions& Options() const { return m_options; }
    void FixTime(std::optional<DateTime> time);  // the clock stands still there, or runs again

    // Runs a change that no request asked for, commits it and sends its notices. Exceptions roll it back and pass on.
    void Transact(const std::function<void(Transaction&)>& change);

    // ---- for transactions and handlers
    AccountStore& Store() { return m_store; }
    AddressLimits& Limits() { return m_limits; }
    Matchmaker& Matchmaking() { return m_matchmaker; }
    Relay& Matches() { return m_relay; }
    Connection* ConnectionOf(int64_t accountIdx);  // the open connection of that Player, or none
    bool HasPlaceFor(int64_t accountIdx) const;    // who is connected already, or plays a match, has one
    std::vector<int64_t> ConnectedAccounts() const;

private:
    // The server's own Runtime, which is taken down in order also when the constructor fails.
    struct World {
        World(std::shared_ptr<const Content> content, uint64_t seed) : runtime(std::move(content), seed) {}
        ~World();
        Runtime runtime;
    };
    struct PeriodicWork {
        double seconds;
        void (*work)(GameServer&);
        double dueAt = 0;
    };

    void LoadRules();
    void Accept();
    void MakeRoomForStranger();
    void Serve(Connection& connection, const Network::TcpPacketContainer& incoming);
    void RunPeriodicWork();

    const ServerOptions m_options;
    World m_world;
    AccountStore m_store;
    AddressLimits m_limits;
    std::unique_ptr<LinkListener> m_listener;
    std::list<Connection> m_connections;
    Matchmaker m_matchmaker{*this};
    Relay m_relay{*this};
    std::vector<PeriodicWork> m_periodicWork;
    int m_idleSteps = 0;  // since the last message
};

}  // namespace Server
