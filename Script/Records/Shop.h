#pragma once

// Shop items and the offers of the day and week.

#include "Script/Game.h"

namespace PacketData {
struct pd_DailyFreeChestInfo;
struct pd_DailyShopUniformEmojiData;
struct pd_DailySlotInfo;
}  // namespace PacketData

namespace PacketData {

struct pd_ShopCategoryInfo : Record {
    int32_t CategoryIDN{};
    std::string CategoryID;
    bool Visible{};
    DateTime StartTime, EndTime;
    std::string Condition;
    int32_t ConCount{};
    std::string Thumb, StringID, CurrentType;
    float Price{};
    FIELDS(CategoryIDN, CategoryID, Visible, StartTime, EndTime, Condition, ConCount, Thumb, StringID, CurrentType,
           Price)
};

// A shop item.
struct pd_ShopItemInfo : Record {
    int32_t ShopItemIDN{};       // the item's key
    std::string ShopItemID;      // localization key of the product's name
    std::string ShopItem;        // for a chest, the name of its chest type
    pe_ItemType ShopItemType{};  // EventPromotion puts the row in the event shop
    eGoodsType GiveItemType{};   // what the product gives
    int32_t GiveItemCount{};     // how much of it
    eGoodsType BonusItemType{};
    int32_t BonusItemCount{};
    eGoodsType CurrencyType{};  // currency of Price
    float Price{};              // price in that currency
    std::string Thumb;          // sprite name of the product's icon
    std::string AosInappID;     // store product id on Android, which is the record's InAppID
    std::string IosInappID;     // store product id on iOS
    eSalesType SalesType{};     // Weekly stands for an item of the weekly shop
    FIELDS(ShopItemIDN, ShopItemID, ShopItem, ShopItemType, GiveItemType, GiveItemCount, BonusItemType, BonusItemCount,
           CurrencyType, Price, Thumb, AosInappID, IosInappID, SalesType)

    const std::string& InAppID() const { return AosInappID; }
};

struct pd_ShopSlotPercent : Record {
    FIELDS()
};

// The user's state of one shop package.
struct pd_ShopPackageItemInfo : Record {
    int32_t package_idn{};
    bool is_purchased{};
    DateTime disabled_at;
    int32_t parameter_1{};  // id of the featured card, uniform or event; 0: none
    int32_t parameter_2{};  // id of the featured card's promotion
    FIELDS(package_idn, is_purchased, disabled_at, parameter_1, parameter_2)
};

// A change of a package's two parameters.
struct pd_PackageUpdateData : Record {
    int32_t package_idn{}, parameter_1{}, parameter_2{};
    FIELDS(package_idn, parameter_1, parameter_2)
};

// A timed shop promotion.
struct pd_ShopPromotion : Record {
    int64_t PromotionIDN{};    // the promotion's key
    std::string CategoryType;  // the shop category that it applies to
    int32_t BuyCount{};        // how many purchases of each covered item the promotion's terms apply to
    int32_t ScopeFactor{};     // a percentage
    std::string IncludeItem;   // the covered items
    DateTime StartedAt;        // start of the promotion
    DateTime ExpiredAt;        // end of the count-down that the shop shows
    FIELDS(PromotionIDN, CategoryType, BuyCount, ScopeFactor, IncludeItem, StartedAt, ExpiredAt)
};

// How often the user bought a promotion's shop entry.
struct pd_PromotionData : Record {
    int64_t promotion_idx{}, shop_idn{};
    int32_t bought_count{};
    FIELDS(promotion_idx, shop_idn, bought_count)
};

// A running re-sale promotion and its end.
struct pd_ResalePromotion : Record {
    int32_t resale_promotion_idn{};
    DateTime resale_promotion_end_at;
    FIELDS(resale_promotion_idn, resale_promotion_end_at)
};

// A re-sale promotion's content.
struct pd_ResalePromotionData : Record {
    int32_t resale_idn{}, player_promotion_idn{}, package_idn{}, package_item_show{};
    std::vector<int32_t> player_idns;
    DateTime resale_promotion_start_at, resale_promotion_end_at;
    FIELDS(resale_idn, player_promotion_idn, package_idn, package_item_show, player_idns, resale_promotion_start_at,
           resale_promotion_end_at)
};

// A package sold outside the regular shop.
struct ExternalPackage : Record {
    int32_t PackageIDN{};
    std::string PackageID;
    eShopPackageCondition PackageType{};
    float Price{};
    std::string AosInappID, IosInappID;
    FIELDS(PackageIDN, PackageID, PackageType, Price, AosInappID, IosInappID)
};

// A daily or weekly entry.
struct pd_ShopRefreshData : Record {
    int32_t ShopItemIDN{}, MaxQuantity{};
    FIELDS(ShopItemIDN, MaxQuantity)
};

// A daily or weekly entry with what remains of it and the item itself.
struct pd_ShopRefreshWithDetails : pd_ShopRefreshData {
    bool IsActive{};
    int32_t AvailableQuantity{};
    std::shared_ptr<pd_ShopItemInfo> shopItemInfo;
    FIELDS_AFTER(pd_ShopRefreshData, IsActive, AvailableQuantity, shopItemInfo)
};

// The daily shop.
struct pd_DailyShopInfo : Record {
    std::shared_ptr<pd_DailyFreeChestInfo> free_chest_data;
    std::vector<std::shared_ptr<pd_DailySlotInfo>> slot_info;
    std::vector<std::shared_ptr<pd_DailyShopUniformEmojiData>> emoji_uniform_data;
    FIELDS(free_chest_data, slot_info, emoji_uniform_data)
};

// The free chests waiting, the next chest to come and when.
struct pd_DailyFreeChestInfo : Record {
    std::vector<eChestType> chest_list;
    eChestType next_regen_chest{};
    DateTime next_refresh_time;
    FIELDS(chest_list, next_regen_chest, next_refresh_time)
};

// A card slot.
struct pd_DailySlotInfo : Record {
    int32_t slot_idn{};
    eGoodsType price_type{};
    int64_t price_value{};
    int32_t need_league{}, card_idn{}, card_count{};
    bool is_purchased{};
    FIELDS(slot_idn, price_type, price_value, need_league, card_idn, card_count, is_purchased)
};

// A uniform or emoji slot.
struct pd_DailyShopUniformEmojiData : Record {
    int32_t slot_idn{};
    pe_ItemType item_type{};
    int32_t item_idn{}, item_count{};
    eGoodsType price_type{};
    int64_t price_value{};
    bool is_purchased{};
    FIELDS(slot_idn, item_type, item_idn, item_count, price_type, price_value, is_purchased)
};

}  // namespace PacketData
