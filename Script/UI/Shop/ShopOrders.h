#pragma once
// What the shop sells, one function for each kind: its price, its request, what its answer changes and how the gain is
// presented. Each goes the road of Purchases; the caller's `offer` says who is to hear of the end.
#include "Script/Records/Packages.h"
#include "Script/Records/Shop.h"
#include "Script/UI/Shop/Purchases.h"

namespace StaticData {
struct sd_Appearance;
struct sd_ShopInfoPackageData;
struct sd_UniformInfo;
}  // namespace StaticData

namespace ShopOrders {

using namespace PacketData;
using StaticData::sd_ShopInfoPackageData;

void TakeFreeChest(Offer offer);
// `onBought` hears how many of the copies were exchanged for shards.
void BuyDailyCard(const pd_DailySlotInfo& slot, Offer offer, Callback<int> onBought);
void BuyDailyLook(const pd_DailyShopUniformEmojiData& slot, eUpdateItem update, Offer offer);  // a uniform or an emoji
void BuyShopItem(const pd_ShopItemInfo& item, Offer offer);
void BuyRefreshItem(const pd_ShopRefreshWithDetails& entry, Offer offer);  // of the daily or the weekly list
void BuyAppearance(const StaticData::sd_Appearance& appearance, Offer offer);
void BuyUniform(const StaticData::sd_UniformInfo& uniform, Offer offer);

// `onPresented` runs when the goods have been shown.
void BuyPackage(const pd_ShopPackageItemInfo& entry, const sd_ShopInfoPackageData& row, Offer offer,
                Callback<> onPresented = {});
void BuyCharacterPackage(const pd_CharacterPackageInfo& entry, const sd_ShopInfoPackageData& row, Offer offer);
void BuyEventPackage(const pd_EventPackage& entry, Offer offer);

std::optional<OfferPrice> PriceOfPass(ePassCategory category);  // none when the shop table lacks it
// `marksNotice`: the notice near the season's end has the warning mark.
void BuySeasonPass(OfferPrice price, Offer offer, bool marksNotice = false);

}  // namespace ShopOrders
