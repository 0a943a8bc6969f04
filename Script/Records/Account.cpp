#include "Script/Records/Account.h"

#include "Script/Records/Rewards.h"
#include "engine/reflect/Describe.h"

DESCRIBE(PacketData::pd_UserInfo)
DESCRIBE(PacketData::pd_Goods)
DESCRIBE(PacketData::pd_Appearance)
DESCRIBE(PacketData::pd_AppearanceWithType)
DESCRIBE(PacketData::pd_EmojiData)
DESCRIBE(PacketData::pd_UniformInfo)
DESCRIBE(PacketData::pd_MatchInfo)
DESCRIBE(PacketData::pd_GameConfigData)
DESCRIBE(PacketData::pd_GameConfigValue)
DESCRIBE(PacketData::pd_PlatformData)
DESCRIBE(PacketData::pd_BanInfo)
DESCRIBE(PacketData::pd_BanWord)
DESCRIBE(PacketData::pd_AccountDeleted)
DESCRIBE(PacketData::pd_AccountDeleteSchedule)
DESCRIBE(PacketData::pd_ServerInfo)
DESCRIBE(PacketData::pd_ServerPingInfo)
DESCRIBE(PacketData::pd_SeasonChangeInfo)
DESCRIBE(PacketData::pd_NewPlayerCard)
DESCRIBE(PacketData::pd_PlayerLevelBoosting)
DESCRIBE(PacketData::pd_PlatformAccount)
DESCRIBE(PacketData::pd_RefreaschInfo)
DESCRIBE(PacketData::ServerConnectInfo)
