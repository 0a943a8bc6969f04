#include "Script/Records/Quests.h"

#include "Script/Records/Account.h"
#include "engine/reflect/Describe.h"

DESCRIBE(PacketData::pd_QuestInfo)
DESCRIBE(PacketData::pd_QuestData)
DESCRIBE(PacketData::pd_QuestSlot)
DESCRIBE(PacketData::pd_QuestResultData)
DESCRIBE(PacketData::pd_AchievementCount)
DESCRIBE(PacketData::pd_AchievementRewardedData)
DESCRIBE(PacketData::pd_AttendanceReward)
DESCRIBE(PacketData::pd_GiftInfo)
