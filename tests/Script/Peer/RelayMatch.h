#pragma once
// Whole clients and the real server on links in memory. All are stepped in turn on one thread, by one clock.
#include "server/MemoryServer.h"
#include "tests/Script/Peer/RelayClient.h"

namespace Server {
struct Account;
struct RelayTally;
}  // namespace Server

struct LinkQuality {
    double delay = 0, jitter = 0;  // seconds of a round trip
    bool stalls = false;           // for a second, about twice a minute
};
constexpr LinkQuality PerfectLink, UsualLink{.delay = 0.05, .jitter = 0.02},
    BadLink{.delay = 0.15, .jitter = 0.1, .stalls = true};

NAMED_ENUM(Mishap,
           Cut,    // the link breaks, and the player confirms the popup
           Pause,  // the app goes to the background
           Kill,   // the process ends without a word, and a new one logs in
           Stall,  // nothing gets through
           Gone)   // the process ends for good

class RelayMatch {
public:
    struct Setup {
        PacketData::eGameMode mode = PacketData::eGameMode::PvP;
        int players = 2;  // one alone meets the computer
        uint64_t seed = 1;
        LinkQuality link = UsualLink;
        std::filesystem::path database = {};  // empty: in memory
        std::function<void(Server::ServerRules&)> adjustRules = {};
    };

    // The players are logged in, each with a squad of cards drawn by the seed.
    RelayMatch(std::shared_ptr<const Content> content, Setup setup);

    void Search();
    bool Until(const std::function<bool()>& done, double mostSeconds = 600);  // false also when a step lasts too long
    void Wait(double seconds);
    bool PlayToLobby();

    RelayClient& Client(int index) { return *m_clients[static_cast<size_t>(index)]; }
    MemoryHost& Host(int index) { return *m_hosts[static_cast<size_t>(index)]; }
    int Players() const { return m_setup.players; }
    int Batting();                                          // the index of that client
    void Suffer(Mishap mishap, int index, double seconds);  // returns when it is over
    void Restart(int index);
    void Kill(int index);
    Server::Account Stored(int index);
    const Server::RelayTally& Tally();

    // Where the clients differ from each other or from the relay, and what they have logged as errors. Empty: nowhere.
    enum class Compare {
        Meetings,    // the situations before each pitch, but not the end: the match was broken off
        Situations,  // all that the relay's record restores
        Records,     // also each player's stats, and all that is counted of what he does in the match
    };
    std::string Faults(Compare compare = Compare::Records);
    static std::string Difference(const RelayClient::Seen& first, const RelayClient::Seen& second, Compare compare);
    std::string LastMessages();

    Server::MemoryServer server;
    std::vector<std::string> repairs;  // the relay's, each with the play that it followed

private:
    void Step();
    void LogIn();

    std::shared_ptr<const Content> m_content;
    Setup m_setup;
    Random m_dice;
    std::vector<std::shared_ptr<MemoryHost>> m_hosts;
    std::vector<std::unique_ptr<RelayClient>> m_clients;  // none while one is killed
    std::vector<int64_t> m_accounts;
};
