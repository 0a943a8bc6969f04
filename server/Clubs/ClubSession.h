#pragma once
// What one connection has to do with clubs.
#include "Script/Records/ChatRate.h"
#include "server/Basics.h"

namespace Server {

struct ClubSession {
    // The four answers of a joining come from one snapshot. Until the last has left, notices are held back: the client
    // could not yet place them, or would find them in the lists as well.
    struct JoinedChannel {
        int64_t club = 0;
        std::shared_ptr<Record> history, newCards, friendlyMatches;  // the answers that are still to come
        bool isOpen = false;
        std::vector<std::shared_ptr<Record>> held{};
    };

    bool knowsClubState = false;  // has been answered a ClubLobby; before that it gets no notice about clubs
    bool mayAskForEpic = false;   // the weekend flag, as the client holds it
    std::optional<JoinedChannel> channel;
    ChatRate chatRate;
};

}  // namespace Server
