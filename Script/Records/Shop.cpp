#include "Script/Records/Shop.h"

#include "engine/reflect/Describe.h"

DESCRIBE(PacketData::pd_ShopCategoryInfo)
DESCRIBE(PacketData::pd_ShopItemInfo)
DESCRIBE(PacketData::pd_ShopSlotPercent)
DESCRIBE(PacketData::pd_ShopPackageItemInfo)
DESCRIBE(PacketData::pd_PackageUpdateData)
DESCRIBE(PacketData::pd_ShopPromotion)
DESCRIBE(PacketData::pd_PromotionData)
DESCRIBE(PacketData::pd_ResalePromotion)
DESCRIBE(PacketData::pd_ResalePromotionData)
DESCRIBE(PacketData::ExternalPackage)
DESCRIBE(PacketData::pd_ShopRefreshData)
DESCRIBE(PacketData::pd_ShopRefreshWithDetails)
DESCRIBE(PacketData::pd_DailyShopInfo)
DESCRIBE(PacketData::pd_DailyFreeChestInfo)
DESCRIBE(PacketData::pd_DailySlotInfo)
DESCRIBE(PacketData::pd_DailyShopUniformEmojiData)
