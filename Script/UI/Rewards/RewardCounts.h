#pragma once
// What the reward sequence shows for a gained card: its counts and level, and the shards that copies beyond the highest
// level turn into. Also turns chance chests and the club league's reward into results that the sequence can show.
#include "Script/Records/Cards.h"
#include "Script/Records/Rewards.h"

namespace PacketData {
struct pd_ClubLeagueReward;
}
namespace StaticData {
struct sd_PlayerCard;
}

namespace RewardCounts {

using Reward = PacketData::pd_PlayerReward;
using Result = PacketData::pd_GetItemResult;

struct CardProgress {
    int before = 0, after = 0;  // copies held
    int level = 0;
    int wanted = 0;  // copies that the next level takes; 0: the card shows no bar
};

const StaticData::sd_PlayerCard& RowOf(const Reward& reward);  // throws for a card that the table lacks

// For a reward that has been applied to the models. Adds it to the show list, so call it once for each reward.
CardProgress AdvanceShownCard(const Reward& reward);
// For a card of a replace chest, which the account does not hold yet.
CardProgress PreviewCard(const Reward& reward);

std::shared_ptr<Reward> CreatePlayerReward(int cardID, int count);  // with the copies that do not fit as shards
void SetOverReward(Result& result);                                 // recomputes the shards of all surplus copies
int64_t OverShardTotal(const Result& result);

void RestructChaneReward(Result& result);  // fills a replace chest's cards and goods from its chance slots
std::shared_ptr<Result> ResultOf(const PacketData::pd_ClubLeagueReward& reward);

}  // namespace RewardCounts
