#pragma once
// The sale that applies to the next purchase of a shop item: chests cost less, packs of gold and gems hold more.
#include "Script/Records/Shop.h"
#include "Script/UI/Shop/OfferPrice.h"

struct ItemSale {
    static std::optional<ItemSale> Of(const PacketData::pd_ShopItemInfo& item);
    static OfferPrice PriceOf(const PacketData::pd_ShopItemInfo& item);  // what the server charges for it now

    bool LowersPrice() const { return promotion.CategoryType == "Box"; }
    int PurchasesLeft() const { return promotion.BuyCount - boughtCount; }
    int64_t Bonus(const PacketData::pd_ShopItemInfo& item) const;
    std::string BonusText(const PacketData::pd_ShopItemInfo& item) const;  // "+250 Gold"

    PacketData::pd_ShopPromotion promotion;
    int boughtCount = 0;
};
