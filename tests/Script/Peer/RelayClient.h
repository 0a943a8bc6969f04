#pragma once
// A whole client that logs in, plays matches over the relay by its bot's orders, and notes what it sees of them.
#include <deque>
#include <map>

#include "Script/Records/Enums.h"
#include "engine/net/Transport.h"
#include "engine/scene/Loop.h"
#include "tests/Script/Peer/RelayBot.h"

namespace Network {
class TcpNetworkGroup;
}
namespace Tcp::PVP {
struct EndGameAck;
}

class RelayClient {
public:
    struct Setup {
        std::shared_ptr<const Content> content;
        std::shared_ptr<Transport> transport;  // none: sockets
        NetAddress server;
        uint64_t player = 0;  // names the account
        uint64_t seed = 0;
    };
    // What the client has seen of its last match.
    struct Seen {
        std::map<int64_t, std::string> meetings;  // the state of the match, by the relay's number of the meeting
        std::string finalState;                   // empty unless the match has come to its end here
        std::shared_ptr<const Tcp::PVP::EndGameAck> result;
        std::map<eGameStep, int> steps;  // how often each was entered
        eGameStep step = eGameStep::None, lastPlay = eGameStep::None;
        int ticksInStep = 0;
        int throws = 0;  // that it has sent
    };

    explicit RelayClient(const Setup& setup);  // goes back into the account's match, if one is running
    ~RelayClient();

    template<class Action> auto Do(Action action) {  // in this client's game
        const Runtime::Use use(*m_runtime);
        return action();
    }
    void Step();
    bool IsIdle();  // logged in, outside a match, and without an open request
    bool HasMatch();
    bool IsAtTitle();  // the game server was lost, too
    bool HasPopup() const { return m_popup != nullptr; }
    int64_t Account();

    RelayBot bot;
    std::function<void()> player;  // gives the orders in place of the bot
    std::function<void()> meddle;  // runs in the client's game after each step of a running match
    bool confirmsPopups = true;
    bool leavesResult = true;
    bool isFrozen = false;  // as an app in the background: its connection stands, and nothing else runs
    Seen seen;
    std::vector<std::string> errors;  // of its log
    std::deque<std::string> lastMessages;

private:
    void WatchRoom();
    void WatchSteps();
    void NoteSent(const Record& message);

    std::unique_ptr<Runtime> m_runtime;
    std::weak_ptr<Network::TcpNetworkGroup> m_room;
    std::function<void()> m_popup;  // its confirmation
    int m_visit = -1;
};
