#pragma once
// The world ranking of the trophy seasons: its requests, and what a listed rank brings for the next season.
#include "server/Call.h"

namespace Server {

int64_t WorldRankOf(Call& call);  // in the running season; 0 without one

// For an account that has just begun a season: takes back the frame of its last reward, and gives it the rank and the
// reward of the season before this one. None when it was not listed there.
std::shared_ptr<pd_WorldClassRewardResult> RenewWorldReward(Call& call);

}  // namespace Server
