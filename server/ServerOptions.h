#pragma once
// How a server is set up. The defaults give one that keeps its accounts in memory and takes a free loopback port.
#include "Script/Game.h"
#include "engine/net/Transport.h"

namespace Server {

struct ServerRules;

struct ServerOptions {
    static std::filesystem::path DatabaseIn(const std::filesystem::path& dataFolder) {
        return dataFolder / "server" / "accounts.sqlite";
    }

    NetAddress listen{"127.0.0.1", 0};
    std::optional<NetAddress> address;     // at which players reach the server for their matches, if not `listen`
    std::filesystem::path database;        // empty: in memory
    std::string certificateFile, keyFile;  // PEM; needed for any address but loopback
    Tls tls = Tls::UnlessLoopback;
    bool testStore = false;        // accepts test payments, which anyone can make up: goods are then free
    bool dev = false;              // the developer login, purchases without a store, the error test
    bool sampleAccounts = false;   // a new login gets the sample account in place of a new one
    bool computerPlayers = false;  // a new database gets computer-run accounts and clubs
    std::optional<DateTime> date;  // the clock starts here instead of at the system's time
    uint64_t seed = 0;             // of all draws; 0: a secret one
    std::function<void(ServerRules&)> adjustRules;  // for benchmarks and long tests, which raise the limits
};

}  // namespace Server
