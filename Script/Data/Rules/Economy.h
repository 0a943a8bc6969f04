#pragma once
// Prices, times and limits that the client shows and the server enforces. Both sides call these functions.
#include "Script/Game.h"

namespace PacketData {
struct pd_EventPromotion;
}

// Gems that open a chest at once: one for each period of secondsPerGem that has begun, and at least one.
int ChestGemPrice(TimeSpan timeLeft, int secondsPerGem);
int GetChestCostByTime(TimeSpan left);  // at the server's settings
int GetChestCostByCompleteTime(DateTime completeAt);
// How long a chest takes to unlock. The boost rate is a percentage of the full time; 100 means no boost.
TimeSpan BoostedUnlockTime(int coolTimeSeconds, int boostRate);

int64_t SalePrice(int64_t price, int percent);   // that percentage of the price, rounded up
int64_t SaleBonus(int64_t amount, int percent);  // what a sale adds to a pack, rounded down
// Gems that restore the lives of an event mode; each earlier reset raises the price by one step.
int64_t EventResetPrice(int64_t firstPrice, int64_t step, int earlierResets);

constexpr int RewardTiers = 10;  // leagues with rewards of their own; higher ones get those of the last
int32_t EventChest(const PacketData::pd_EventPromotion& event, bool isRare, int league);  // its ChestIDN

// The score against which the trophy road's rewards are measured. Rewards above the season's cut line are earned anew
// in each season, those below it once.
int TrophyRewardEloPoint(int current, int highest, int seasonBest, int cutLine);

// Of a package's card counts, the one for a featured card of that grade. The last is for legendary cards.
size_t FeaturedCountIndex(size_t counts, eCardGrade grade);

struct CopySplit {
    int kept = 0;
    int surplus = 0;  // exchanged for shards
};
// Splits received copies of a card. `room` is what the card still needs for its top level (Get_MaxReaminExp).
CopySplit SplitCopies(int copies, int room);
