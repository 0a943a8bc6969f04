#pragma once
// The latest lines of the log, for the developer console.
#include <deque>

#include "Script/Game.h"

class RecentLog : public Tracked {
public:
    RecentLog();
    static const std::deque<std::string>& Lines();  // oldest first; they are kept from the first call on

private:
    void Keep(const LogLine& line);

    std::deque<std::string> m_lines;
};
