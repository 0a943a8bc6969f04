#pragma once
#include "Script/Data/Tables/Records/Chests.h"
#include "Script/Data/Tables/Records/Leagues.h"

// A club league's chest as one member gets it, for his club's rank and his own trophy league. The client previews it
// and the server draws from it.
inline StaticData::sd_RewardChest ClubLeagueChest(StaticData::sd_RewardChest chest,
                                                  const StaticData::sd_ClubRankReward& byRank,
                                                  const StaticData::sd_ClubLeagueReward& byLeague) {
    for (int32_t* count : {&chest.CommonCount, &chest.RareCount, &chest.EpicCount})
        *count =
            static_cast<int32_t>(byRank.RankRewardMultiply * static_cast<float>(*count) * byLeague.UserLeagueMultiply);
    chest.LegendaryPer += byRank.RankRewardLegendaryPercent;
    return chest;
}
