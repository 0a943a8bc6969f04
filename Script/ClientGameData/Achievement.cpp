#include "Script/ClientGameData/Achievement.h"

#include "Script/Records/Quests.h"

namespace ClientGameData {

using PacketData::pd_AchievementCount;

int64_t Achievement::GetCount(eAchievementCondition condition) const {
    const auto counter = FindRecord(Data.count, &pd_AchievementCount::achievement_type, static_cast<int>(condition));
    return counter ? counter->achievement_count : 0;
}

void Achievement::UpdateLeagueWinCount(bool add) {
    BeforeLeagueWinCount = GetCount(eAchievementCondition::Wins);
    if (!add) return;
    constexpr int Wins = static_cast<int>(eAchievementCondition::Wins);
    ++FindOrAdd(Data.count, &pd_AchievementCount::achievement_type, Wins)->achievement_count;
}

}  // namespace ClientGameData
