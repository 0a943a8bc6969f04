#pragma once
// Whole clients that play by orders, and the real server, on links in memory. All are stepped in turn on one thread.
#include "Script/Framework/Single.h"
#include "Script/Match/Control/KXCtrlPort.h"
#include "Script/Records/Enums.h"
#include "server/MemoryServer.h"
#include "tests/Test.h"

struct LinkQuality {
    double delay = 0, jitter = 0;  // seconds of a round trip
    bool stalls = false;           // for a second, about twice a minute
};

class RelayClient {
public:
    RelayClient(Server::MemoryServer& server, uint64_t seed, LinkQuality link);
    ~RelayClient();

    template<class Action> auto Do(Action action) {  // in this client's game
        const Runtime::Use use(*m_runtime);
        return action();
    }
    void Step();
    void Search(PacketData::eGameMode mode);
    bool IsInLobby();

    std::shared_ptr<MemoryHost> host;
    std::string lastStep;
    std::vector<std::string> meetings;  // the state of the match before each pitch
    std::string finalScore;             // home:away; empty until the relay has answered the end
    PacketData::pe_GameResult result{};
    int holds = 0;  // times that the match was held, as it is for each of the relay's records
    std::vector<std::string> errors;

private:
    void Watch();
    void Play();
    void Pitch(KXCtrlPort& port);
    bool Chance(int oneIn) { return m_dice.Below(oneIn) == 0; }

    std::unique_ptr<Runtime> m_runtime;
    LinkQuality m_link;
    Random m_dice;
    std::function<void()> m_popup;  // its confirmation
    int m_visit = -1;
    int m_swingFrame = 0;  // after the ideal one
};

struct RelayMatch {
    RelayMatch(int players, uint64_t seed, LinkQuality link);  // they are logged in

    bool Until(const std::function<bool()>& done, int mostSeconds);
    void Search(PacketData::eGameMode mode);
    bool PlayToLobby();

    Server::MemoryServer server;
    std::vector<std::unique_ptr<RelayClient>> clients;
};
