#pragma once
// A game server on a network in memory, for tests and pictures. Its owner steps it and sets its clock; its draws are
// the same in every run.
//
//   MemoryServer server({.sampleAccounts = true});
//   UseTransport(server.AddClient());    // in the client's game, which then connects to server.Address()
//   server.Step();                       // after each step of the client
#include "engine/net/MemoryNetwork.h"
#include "server/ServerOptions.h"

namespace Server {

class GameServer;

class MemoryServer {
public:
    // A Wednesday noon, with an event, a sale, a bundle and a linked promotion running.
    static DateTime DefaultTime() { return DateTime::Of(2026, 12, 16, 12); }

    // The clock stands at `options.date`, or else at DefaultTime. Without content it takes the current game's.
    explicit MemoryServer(ServerOptions options = {}, std::shared_ptr<const Content> content = {});
    ~MemoryServer();

    std::shared_ptr<MemoryHost> AddClient(std::string address = "127.0.0.1");
    NetAddress Address() const;

    // Lets so many seconds pass on the network, answers all that has arrived and delivers the answers. The server's
    // calendar does not move.
    void Step(double seconds = Clock::TickLength);

    DateTime Time() const { return m_time; }
    void SetTime(DateTime time);
    void Pass(TimeSpan span) { SetTime(m_time + span); }

    void Restart();  // on the same port and database; accounts in memory are lost
    GameServer& Game() { return *m_server; }

private:
    std::shared_ptr<const Content> m_content;
    ServerOptions m_options;
    DateTime m_time;
    MemoryNetwork m_network;
    std::unique_ptr<GameServer> m_server;
};

}  // namespace Server
