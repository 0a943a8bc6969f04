#include "Script/Records/Events.h"

#include "engine/reflect/Describe.h"

DESCRIBE(PacketData::pd_EventPromotion)
DESCRIBE(PacketData::pd_EventPromotionData)
DESCRIBE(PacketData::pd_EventPromotionQuestData)
DESCRIBE(PacketData::pd_EventMode)
DESCRIBE(PacketData::pd_EventModeData)
DESCRIBE(PacketData::pd_EventModeReward)

namespace PacketData {

eChestType pd_EventModeReward::GetChestType() const {
    switch (type) {
    case eEventModeRewardType::Rare_Chest: return eChestType::Rare_Chest;
    case eEventModeRewardType::Epic_Chest: return eChestType::Epic_Chest;
    case eEventModeRewardType::Legendary_Chest: return eChestType::Legendary_Chest;
    default: return eChestType::Common_Chest;
    }
}

}  // namespace PacketData
