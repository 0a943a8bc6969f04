#pragma once
// Whom a report is about: a player or a club.
#include "Script/Game.h"

struct Report_Info {
    Report_Info() = default;
    // "X" stands for each name, tag or index that is empty; an empty description is the club's usual welcome.
    Report_Info(int64_t reportIdx, std::string playerName, std::string playerTag, std::string clubName,
                std::string clubIdx, std::string clubDescription);

    int64_t reportIdx = 0;  // of the account or the club
    std::string playerName, playerTag, clubName, clubIdx, clubDescription;
};
