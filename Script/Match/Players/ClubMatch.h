#pragma once
// A match between two of the local clubs, which needs no account.
#include "Script/Game.h"

struct MatchOrder {
    uint64_t iSeed = 1;
    int iInnings = 9;
    bool bPlayed = false;       // the visitors by whoever gives orders, the hosts by the computer
    int iFrames = 0;            // it stops after so many; 0: after its last out
    std::string strLanguage{};  // of its texts; none: the one chosen before
    bool bPractice = false;     // batting practice instead, for as long as he likes
    // "AWAY,HOME" by their names. Empty: the first two clubs. "all": a pair by the seed, such that in a run of seeds
    // every club meets every other at home and away.
    std::string clubs{};
    std::function<void()> adjust{};  // runs in the match's own game once the teams stand, before the first pitch
};

// What stands before the match scene of a match between two clubs. Called in a running game.
void PrepareClubMatch(const MatchOrder& order);
// The number of its first inning. A short match begins with a later one, so that every match ends with the same one.
int FirstInning(int innings);
