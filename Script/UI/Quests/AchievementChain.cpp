#include "Script/UI/Quests/AchievementChain.h"

#include <map>

#include "Script/ClientGameData/BaseData.h"
#include "Script/Data/Tables/Records/Chests.h"
#include "Script/Network/Messages/Rewards.h"
#include "Script/Records/Quests.h"

using ClientGameData::FindRecord;
using namespace PacketData;

std::vector<AchievementChain> AchievementChain::AllOf(const OrderedMap<int, Step>& table, const Progress& progress) {
    std::map<int, AchievementChain> byOrder;
    for (const auto& [id, step] : table) {
        if (!step.AchieveVisible) continue;
        AchievementChain& chain = byOrder[step.AchieveOrder];
        chain.steps.push_back(&step);
        if (FindRecord(progress.reward_data, &pd_AchievementRewardedData::achievement_idn, id)) ++chain.taken;
    }
    std::vector<AchievementChain> chains;
    for (auto& [order, chain] : byOrder) {
        const auto count = FindRecord(progress.count, &pd_AchievementCount::achievement_type,
                                      static_cast<int32_t>(chain.Current().Condition));
        chain.counter = count ? count->achievement_count : 0;
        chains.push_back(std::move(chain));
    }
    std::stable_partition(chains.begin(), chains.end(), std::mem_fn(&AchievementChain::IsClaimable));
    return chains;
}

bool AchievementChain::IsClaimable() const { return !IsComplete() && counter >= Current().ConditionCount; }
