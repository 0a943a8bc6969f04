#include "server/Economy/Achievements.h"

#include "Script/Data/Tables/ProgressTables.h"
#include "Script/Network/Messages/Rewards.h"
#include "server/Handlers.h"

namespace Server {
namespace {

using StaticData::sd_Achievement;

const AchievementTable::Achievements& Steps() { return Table<AchievementTable>().GetTableDictionary(); }

bool IsTaken(const Account& account, const sd_Achievement& step) {
    return Contains(account.achievements.taken, step.AchieveIDN);
}

bool IsWaiting(const Account& account, const sd_Achievement& step) {
    return step.AchieveActive && account.achievements.counts.Get(step.Condition) >= step.ConditionCount &&
           !IsTaken(account, step);
}

bool HasEarlierStepWaiting(const Account& account, const sd_Achievement& step) {
    return std::any_of(Steps().begin(), Steps().end(), [&](const auto& entry) {
        const sd_Achievement& other = entry.second;
        return other.AchieveOrder == step.AchieveOrder && other.ConditionCount < step.ConditionCount &&
               IsWaiting(account, other);
    });
}

AchievementDataRequestAck Handle(Call& call, const AchievementDataRequest&) {
    AchievementDataRequestAck ack;
    ack.reward_data = TakenAchievements(call.account);
    ack.count = AchievementCounts(call.account);
    return ack;
}

AchievementCompleteAck Handle(Call& call, const AchievementComplete& request) {
    const sd_Achievement* step = Steps().Find(request.achievement_idn);
    if (!step || !step->AchieveActive) throw Bad("There is no such achievement");
    Items reward;
    if (!IsTaken(call.account, *step)) {
        if (!IsWaiting(call.account, *step) || HasEarlierStepWaiting(call.account, *step)) throw Stale();
        call.account.achievements.taken.push_back(step->AchieveIDN);
        reward.push_back(step->RewardType == pe_ItemType::Goods
                             ? Item(step->RewardID, step->RewardCount)
                             : Item(step->RewardType, step->RewardCardInt, step->RewardCount));
    }
    AchievementCompleteAck ack;
    ack.result = call.GrantMerged(reward);
    ack.update_achievement = AchievementCounts(call.account);
    return ack;
}

}  // namespace

bool CanTakeAchievement(const Account& account) {
    return std::any_of(Steps().begin(), Steps().end(), [&](const auto& entry) {
        return entry.second.AchieveVisible && IsWaiting(account, entry.second);
    });
}

std::vector<std::shared_ptr<pd_AchievementCount>> AchievementCounts(const Account& account) {
    std::vector<std::shared_ptr<pd_AchievementCount>> counts;
    for (const auto& [condition, amount] : account.achievements.counts) {
        pd_AchievementCount count;
        count.achievement_type = static_cast<int32_t>(condition);
        count.achievement_count = amount;
        counts.push_back(Shared(count));
    }
    return counts;
}

std::vector<std::shared_ptr<pd_AchievementRewardedData>> TakenAchievements(const Account& account) {
    std::vector<std::shared_ptr<pd_AchievementRewardedData>> taken;
    for (int32_t idn : account.achievements.taken)
        taken.emplace_back(std::make_shared<pd_AchievementRewardedData>())->achievement_idn = idn;
    return taken;
}

void AddAchievementHandlers(HandlerTable& table) {
    table.Add<AchievementDataRequest>(Handle);
    table.Add<AchievementComplete>(Handle);
}

}  // namespace Server
