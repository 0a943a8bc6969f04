#pragma once
// How the ranked mode orders its entries and writes ranks.
#include "Script/Records/Rankings.h"

namespace StaticData {
struct sd_VexorReward;
}

namespace RankedRanks {

using Entries = std::vector<std::shared_ptr<PacketData::pd_VexorLeagueRankingData>>;
constexpr float ClockSeconds = 0.3f;  // between two readings of the season's time left

// Sorts by points, the own entry first among equals. Equal points share a rank: 1, 1, 3.
void UpdateRankingData(Entries& entries, int64_t ownAccount);

std::string Title(bool isOnSeason);                                  // of this season's ranking, or of the last one's
std::string RankText(int64_t rank);                                  // "-" for a player without one
std::optional<int64_t> ShownPercent(int64_t rank, int64_t members);  // only for a rank beyond the listed ones
// As "4th~10th".
std::string RangeText(const StaticData::sd_VexorReward* previous, const StaticData::sd_VexorReward& tier);

}  // namespace RankedRanks
