#pragma once
// Matches that the computer plays without a window: one that is told, or many for the league's figures.
#include "Script/App/BoxScore.h"
#include "Script/App/MatchRadio.h"
#include "Script/Match/Players/ClubMatch.h"

// Steps the game until all that a match needs is loaded. Throws when a table is damaged.
void LoadMatchData();
// Loads all that a match needs, in a running game, and goes on to its first tick.
void StartMatch(const MatchOrder& order);
void StartTutorialMatch();  // likewise, for the account that is logged in
BoxScore ResultOf(const MatchRadio& radio, const MatchOrder& order);
// From the first pitch to the last out, or as far as ordered; throws when the match stands still on its way.
BoxScore PlayMatch(std::shared_ptr<const Content> content, const MatchOrder& order,
                   const MatchRadio::Teller& tell = {});
// Seeds from the given one on, on all cores; each match is handed on as soon as those before it are.
std::vector<BoxScore> PlayMatches(const std::shared_ptr<const Content>& content, MatchOrder order, int matches,
                                  const std::function<void(const BoxScore&)>& done);
