#pragma once
// What the analytics and the billboards need to know of the match that is running.
#include "Script/Game.h"

namespace PacketData {
enum class eGameMode : int32_t;
}

namespace Platform {

struct RunningMatch {
    struct Card {
        int id = 0;
        int level = 0;  // with its boost
    };
    struct Side {
        std::vector<Card> cards;  // the line-up, then the bench
        int runs = 0;
        bool isBot = false;
    };
    struct Source {  // the match layer fills it when its engine starts
        std::function<std::optional<RunningMatch>()> read;
    };

    static std::optional<RunningMatch> Now() {  // none outside a match
        const Source* source = Runtime::Current().Find<Source>();
        return source && source->read ? source->read() : std::nullopt;
    }

    PacketData::eGameMode mode{};
    bool isFriendly = false;
    Side user, opponent;
    int inning = 0, startingInning = 0;
    bool isTopHalf = true;
    std::optional<bool> isPitcherLeftHanded;  // none while nobody pitches
};

}  // namespace Platform
