#include "Script/Records/Rewards.h"

#include "Script/Records/Account.h"
#include "Script/Records/Cards.h"
#include "Script/Records/Quests.h"
#include "engine/reflect/Describe.h"

DESCRIBE(PacketData::pd_GetItemResult)
DESCRIBE(PacketData::pd_Reward)
DESCRIBE(PacketData::pd_EventToken)
DESCRIBE(PacketData::pd_RewardChest)
DESCRIBE(PacketData::pd_RewardSlot)
DESCRIBE(PacketData::pd_RewardSlotData)
DESCRIBE(PacketData::pd_ChestBoost)
DESCRIBE(PacketData::pd_ChanceRewardInfo)
DESCRIBE(PacketData::pd_ChanceRewardData)
DESCRIBE(PacketData::pd_ChanceRewardPlayers)
DESCRIBE(PacketData::pd_ChanceReward)
DESCRIBE(PacketData::pd_OutGameAdsInfo)
DESCRIBE(PacketData::pd_OutGameAdsReward)
