#pragma once
// Matches that the computer plays without a window: one that is told, or many for the league's figures.
#include "Script/App/BoxScore.h"
#include "Script/App/MatchRadio.h"

struct MatchOrder {
    uint64_t iSeed = 1;
    int iInnings = 9;
    bool bPlayed = false;       // the visitors by whoever gives orders, the hosts by the computer
    int iFrames = 0;            // it stops after so many; 0: after its last out
    std::string strLanguage{};  // of its texts; none: the one chosen before
    bool bPractice = false;     // batting practice instead, for as long as he likes
};

// What stands before the match scene of a match between two clubs. Called in a running game.
void PrepareClubMatch(const MatchOrder& cOrder);
int FirstInning(int iInnings);  // the number under which the match keeps it
// Loads all that a match needs, in a running game, and goes on to its first tick.
void StartMatch(const MatchOrder& cOrder);
BoxScore ResultOf(const MatchRadio& cRadio, const MatchOrder& cOrder);
// From the first pitch to the last out, or as far as ordered; throws when the match stands still on its way.
BoxScore PlayMatch(std::shared_ptr<const Content> pContent, const MatchOrder& cOrder,
                   const MatchRadio::Teller& pTell = {});
// Seeds from the given one on, on all cores; each match is handed on as soon as those before it are.
std::vector<BoxScore> PlayMatches(const std::shared_ptr<const Content>& pContent, MatchOrder cOrder, int iMatches,
                                  const std::function<void(const BoxScore&)>& pDone);
