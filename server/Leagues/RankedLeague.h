#pragma once
// The ranked league: its seasons, each account's squad and points, and what a season pays.
#include "server/Call.h"

namespace StaticData {
struct sd_VexorLeagueSeason;
}

namespace Server {

// Notes the reward of a season that has ended, and starts the account anew in one that has begun.
void AdvanceRankedSeason(Call& call);
const StaticData::sd_VexorLeagueSeason* LatestRankedSeason(const Call& call);  // that has begun; or none
pd_VexorLeague RankedLeagueInfo(const Call& call);
bool HasRankedSeasonsLeft(DateTime now);

bool MayPlayRanked(const Call& call);
pd_Lineup NextRankedLineup(const Account& account);  // with the rotation's next pitcher
std::vector<int64_t> BenchPlayers(const pd_VexorLeagueBenchSlot& bench);
// Counts a match that began in that season, and returns by how much the points have really changed.
int CountRankedMatch(Call& call, int32_t season, int points, std::vector<int64_t> pitchers);

}  // namespace Server
