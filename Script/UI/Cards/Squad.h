#pragma once
// A line-up while it is edited: a copy of the stored one, which the editor writes back as a whole. Players are named by
// their player_seq.
#include <map>

#include "Script/Game.h"

struct Squad {
    std::vector<int64_t> slots;    // the nine by defensive position, from the pitcher to right field
    std::vector<int64_t> batting;  // the same nine in batting order
    // Of the ranked mode only.
    std::vector<int64_t> rotation = {};  // its starting pitchers, among them slots[0]
    std::map<int, int64_t> bench = {};   // by the slot's id

    bool operator==(const Squad&) const = default;
    bool Plays(int64_t player) const;      // he is one of the nine
    bool IsOnBoard(int64_t player) const;  // one of the nine, or of the rotation
    bool Holds(int64_t player) const;      // anywhere
    std::vector<int64_t> Board() const;    // the pitcher or the rotation, then the eight fielders

    // The two trade places; either may come from outside the squad. One who joins the nine takes the batting place of
    // the one who leaves them.
    void Swap(int64_t first, int64_t second);
    void Seat(int64_t player, int benchSlot);  // from outside the squad, or from another slot of the bench
};
