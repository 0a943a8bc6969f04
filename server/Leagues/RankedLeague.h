#pragma once
// The ranked league: its seasons, each account's squad and points, and what a season pays.
#include "server/Call.h"

namespace Server {

void AdvanceRankedSeason(Call& call);  // starts the account anew in a season that has begun
pd_VexorLeague RankedLeagueInfo(const Call& call);
bool HasRankedSeasonsLeft(DateTime now);

bool MayPlayRanked(const Call& call);
pd_Lineup NextRankedLineup(const Account& account);  // with the rotation's next pitcher
std::vector<int64_t> BenchPlayers(const pd_VexorLeagueBenchSlot& bench);
// Counts a match that began in that season, and returns by how much the points have really changed.
int CountRankedMatch(Call& call, int32_t season, int points, std::vector<int64_t> pitchers);

}  // namespace Server
