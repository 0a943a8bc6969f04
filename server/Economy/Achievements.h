#pragma once
// Achievements: chains of steps, each of which pays a reward when a count reaches it.
#include "server/Call.h"

namespace Server {

bool CanTakeAchievement(const Account& account);
std::vector<std::shared_ptr<pd_AchievementCount>> AchievementCounts(const Account& account);
std::vector<std::shared_ptr<pd_AchievementRewardedData>> TakenAchievements(const Account& account);

}  // namespace Server
