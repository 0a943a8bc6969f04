#pragma once
// How fast a member may write to his club: ClubChatLines lines and emojis in ClubChatSeconds. The game refuses to send
// more, the server drops them.
#include <deque>

#include "Script/Records/GameConfig.h"

class ChatRate {
public:
    // Counts the line if it may be posted now. `now` and `span` are in seconds.
    bool Allow(double now, double span) {
        std::erase_if(m_postedAt, [=](double at) { return now - at >= span; });
        if (std::ssize(m_postedAt) >= GameConfig::ClubChatLines()) return false;
        m_postedAt.push_back(now);
        return true;
    }

private:
    std::deque<double> m_postedAt;
};
