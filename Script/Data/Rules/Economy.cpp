#include "Script/Data/Rules/Economy.h"

#include "Script/Records/Events.h"
#include "Script/Records/GameConfig.h"
#include "Script/Records/ServerTime.h"

int ChestGemPrice(TimeSpan timeLeft, int secondsPerGem) {
    return static_cast<int>((timeLeft.TotalSeconds() - 1) / secondsPerGem) + 1;
}
int GetChestCostByTime(TimeSpan left) {
    return ChestGemPrice(left, std::max(GameConfig::ChestGemPricePerSeconds(), 1));
}
int GetChestCostByCompleteTime(DateTime completeAt) { return GetChestCostByTime(completeAt - ServerTime()); }

TimeSpan BoostedUnlockTime(int coolTimeSeconds, int boostRate) {
    return {int64_t{coolTimeSeconds} * boostRate / 100 * TimeSpan::PerSecond};
}

int64_t SalePrice(int64_t price, int percent) { return (price * percent + 99) / 100; }

int64_t SaleBonus(int64_t amount, int percent) { return amount * percent / 100; }

int64_t EventResetPrice(int64_t firstPrice, int64_t step, int earlierResets) {
    return firstPrice + step * earlierResets;
}

int32_t EventChest(const PacketData::pd_EventPromotion& event, bool isRare, int league) {
    return (isRare ? event.RareChestIDN : event.CommonChestIDN) + std::min(league, RewardTiers);
}

int TrophyRewardEloPoint(int current, int highest, int seasonBest, int cutLine) {
    return current >= cutLine ? seasonBest : std::clamp(highest, 0, cutLine);
}

CopySplit SplitCopies(int copies, int room) {
    const int kept = std::min(copies, std::max(room, 0));
    return {kept, copies - kept};
}

size_t FeaturedCountIndex(size_t counts, eCardGrade grade) {
    const auto gradesBelowTop = static_cast<size_t>(eCardGrade::Legendary) - static_cast<size_t>(grade);
    return counts - 1 - std::min(gradesBelowTop, counts - 1);
}
