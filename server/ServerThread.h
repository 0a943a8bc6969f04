#pragma once
// A game server on a thread of its own, as the game runs one beside itself:
//
//   ServerThread server(content, {.database = ServerOptions::DatabaseIn(folder), .testStore = true});
//   const std::string url = server.Address().Text();
#include <thread>

#include "server/ServerOptions.h"

namespace Server {

class GameServer;

class ServerThread {
public:
    // Listens when it returns. Throws a std::runtime_error whose message is meant for the user.
    ServerThread(std::shared_ptr<const Content> content, ServerOptions options);
    ~ServerThread();

    const NetAddress& Address() const { return m_address; }

private:
    std::unique_ptr<GameServer> m_server;
    NetAddress m_address;
    std::jthread m_thread;
};

}  // namespace Server
