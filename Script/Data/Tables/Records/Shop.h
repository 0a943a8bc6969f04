#pragma once

// Rows of the tables of the shop, promotions and packages.

#include <array>

#include "Script/Game.h"
#include "Script/Records/Enums.h"
#include "Script/Records/ProvideItem.h"

namespace StaticData {

// One shop package.
struct sd_ShopInfoPackageData : Record {
    int32_t PackageIDN{};               // the package's key
    std::string PackageID;              // localization key of the package's name
    eShopPackageCondition Condition{};  // what offers the package
    int32_t ConditionValue{};           // the league, user level or card grade that the condition asks for
    bool Active{};
    pe_ItemType ProvideItem1_Type{};  // kind of the first item
    std::string ProvideItem1_IDN;     // the first item's ids
    std::string ProvideItem1_Count;   // their amounts, in the same order
    pe_ItemType ProvideItem2_Type{};  // the same for the second item
    std::string ProvideItem2_IDN, ProvideItem2_Count;
    pe_ItemType ProvideItem3_Type{};  // the third
    std::string ProvideItem3_IDN, ProvideItem3_Count;
    pe_ItemType ProvideItem4_Type{};  // the fourth
    std::string ProvideItem4_IDN, ProvideItem4_Count;
    eGoodsType CurrencyType{};  // currency of Price
    float Price{};              // price in that currency
    int32_t OriginalItem{};     // the shop item whose price is shown beside it as the usual one
    int32_t ActivationTime{};   // hours that the offer stays open, unless it ends with a promotion
    int32_t Priority{};
    std::string ResourceName;  // resource path of the package's visual, its parts separated by "/"
    std::string AosInappID;    // store product id on Android, which is the record's InAppID
    std::string IosInappID;    // store product id on iOS
    OrderedMap<std::string, int32_t> Dic_ProvideItem1, Dic_ProvideItem2, Dic_ProvideItem3, Dic_ProvideItem4;
    FIELDS(PackageIDN, PackageID, Condition, ConditionValue, Active, ProvideItem1_Type, ProvideItem1_IDN,
           ProvideItem1_Count, ProvideItem2_Type, ProvideItem2_IDN, ProvideItem2_Count, ProvideItem3_Type,
           ProvideItem3_IDN, ProvideItem3_Count, ProvideItem4_Type, ProvideItem4_IDN, ProvideItem4_Count, CurrencyType,
           Price, OriginalItem, ActivationTime, Priority, ResourceName, AosInappID, IosInappID)
    MORE_FIELDS(Dic_ProvideItem1, Dic_ProvideItem2, Dic_ProvideItem3, Dic_ProvideItem4)

    void Restructure();  // fills the four maps after loading
    const std::string& InAppID() const { return AosInappID; }
    bool IsBlackFriday() const { return PackageIDN >= 19001 && PackageIDN <= 19005; }
    struct Item {
        pe_ItemType type;  // None: the package has no such item
        const OrderedMap<std::string, int32_t>& counts;
    };
    std::array<Item, 4> Items() const;
    const OrderedMap<std::string, int32_t>* GetProvideItem(pe_ItemType type) const;

    // Not called by the game itself.
    int32_t GetProvideItemCount(eGoodsType goods) const;
};

// One purchasable pass.
struct sd_ShopInfoPassItem : Record {
    int32_t PassIDN{};  // the row's key
    PacketData::ePassCategory Category{};
    eGoodsType CurrencyType{};  // currency of Price
    float Price{};
    std::string AosInappID;  // store product id on Android, which is the record's InAppID
    std::string IosInappID;  // store product id on iOS
    FIELDS(PassIDN, Category, CurrencyType, Price, AosInappID, IosInappID)

    const std::string& InAppID() const { return AosInappID; }
};

// One store product sold outside the shop's package list.
struct sd_ExternalPackage : Record {
    int32_t PackageIDN{};                 // the product's key
    std::string PackageID;                // localization key of the product's name
    eShopPackageCondition PackageType{};  // the kind of offer that the product belongs to
    float Price{};                        // the product's default price
    std::string AosInappID;               // store product id on Android, which is the record's InAppID
    std::string IosInappID;               // store product id on iOS
    FIELDS(PackageIDN, PackageID, PackageType, Price, AosInappID, IosInappID)

    const std::string& InAppID() const { return AosInappID; }
};

// One piggy-bank product.
struct sd_PiggyBank : Record {
    int32_t PiggyBankIDN{};  // the row's key
    eGoodsType CurrencyType{};
    float Price{};           // the store product's default price, entered in the shop's price list under AosInappID
    std::string Value;       // put into the localized value line of the piggy-bank popup
    std::string AosInappID;  // store product id on Android, which is the record's InAppID
    std::string IosInappID;  // store product id on iOS
    FIELDS(PiggyBankIDN, CurrencyType, Price, Value, AosInappID, IosInappID)

    const std::string& InAppID() const { return AosInappID; }
};

// One new-player promotion.
struct sd_PromotionPlayer : Record {
    int32_t PromotionIDN{};  // the promotion's key
    std::string PlayersIDN;  // ids of the promoted player cards
    int32_t PackageIDN{};    // the shop package sold with the promotion
    DateTime PromotionStartAt;
    int32_t BannerShowDay{};    // days before the start from which a banner announces it
    int32_t PackageItemShow{};  // length of the promotion in hours
    int32_t ShopBoxChangeAt{};  // nothing reads it
    std::string ShopBoxImage;   // sprite name that the shop's legend box takes once the promotion has ended
    FIELDS(PromotionIDN, PlayersIDN, PackageIDN, PromotionStartAt, BannerShowDay, PackageItemShow, ShopBoxChangeAt,
           ShopBoxImage)

    DateTime PromotionEndAt() const { return PromotionStartAt + TimeSpan::Hours(PackageItemShow); }
};

// One uniform promotion, with the columns of sd_PromotionPlayer.
struct sd_PromotionUniform : Record {
    int32_t PromotionIDN{}, UniformIDN{};
    DateTime PromotionStartAt;
    int32_t BannerShowDay{}, PackageItemShow{}, ShopBoxChangeAt{};
    FIELDS(PromotionIDN, UniformIDN, PromotionStartAt, BannerShowDay, PackageItemShow, ShopBoxChangeAt)
};

// One resale of a player promotion.
struct sd_ResalePlayer : Record {
    int32_t ResaleIDN{}, PlayerPromotionIDN{};
    DateTime PromotionStartAt;
    int32_t PackageItemShow{};  // length in hours
    FIELDS(ResaleIDN, PlayerPromotionIDN, PromotionStartAt, PackageItemShow)
};

// How one purchase error is shown to the player.
struct sd_PurchaseError : Record {
    int32_t UID{};
    std::string Err_Code;      // the name of an ePurchaseError member
    std::string Purchase_Key;  // localization key of the message
    int32_t Cs_Message{};      // 1 shows the help-and-support link with the message (the record's IsShow_CS)
    std::string Error_Kind, Discription;
    FIELDS(UID, Err_Code, Purchase_Key, Cs_Message, Error_Kind, Discription)

    bool IsShow_CS() const { return Cs_Message == 1; }
};

// One custom package offer.
struct sd_CustomPackageInfo : Record {
    int32_t CustomIDN{};                  // the row's key
    eCustomPackageCondition Condition{};  // what opens the offer
    int16_t ConditionValue{};             // the card level of the two level conditions
    int32_t MinimumLeagueCondition{};     // lowest league tier that the player's highest league must reach
    DateTime PackageStartAt;              // start of the offer window
    DateTime PackageEndAt;                // end of the offer window
    int32_t PackageItemShow{};            // hours that a player has for it once it has opened
    std::string RewardListInfo;           // the package's reward steps in order
    std::string ResourceName, LobbyIcon;
    std::vector<int32_t> ListRewardInfo;
    FIELDS(CustomIDN, Condition, ConditionValue, MinimumLeagueCondition, PackageStartAt, PackageEndAt, PackageItemShow,
           RewardListInfo, ResourceName, LobbyIcon)
    MORE_FIELDS(ListRewardInfo)

    bool isUnlock() const { return Condition == eCustomPackageCondition::UnlockLegendaryCard; }
};

// One reward step of a custom package.
struct sd_CustomPackageRewardInfo : PacketData::AProvideItem {
    int32_t RewardIDN{};       // the row's key, named by the packages' RewardListInfo
    bool isIAP{};              // the step is bought with a store product
    int32_t IAP_IDN{};         // the store product
    pe_ItemType item1_type{};  // kind of the reward item
    std::string item1_idn, item1_count;
    std::string Value;  // shown on the step as its value label
    FIELDS_AFTER(PacketData::AProvideItem, RewardIDN, isIAP, IAP_IDN, item1_type, item1_idn, item1_count, Value)

    std::string GetFiledName_Type() const override { return "item1_type"; }
    std::string GetFiledName_Idn() const override { return "item1_idn"; }
    std::string GetFiledName_Count() const override { return "item1_count"; }
    int32_t GetTypeCount() const override { return 1; }
};

}  // namespace StaticData

// One bundle package, a set of products sold together for a limited time.
struct sd_BundlePackage : Record {
    int32_t BundlePackageIDN{};        // key of the row
    std::string BundlePackageID;       // name part of the bundle's view and banner objects
    DateTime BundlePackageStartAt;     // start of the sale window
    DateTime BundlePackageEndAt;       // end of the sale window
    std::string ShowProductItems;      // ids of the bundle's products, in display order
    int32_t CompleteRewardIDN{};       // product id of the reward for completing the bundle
    int32_t CompleteRewardNeed{};      // number of the bundle's products that must be bought to complete it
    int32_t BuyAll{};                  // id of the in-app package that buys the whole bundle at once
    std::vector<int32_t> productList;  // the numbers of ShowProductItems
    FIELDS(BundlePackageIDN, BundlePackageID, BundlePackageStartAt, BundlePackageEndAt, ShowProductItems,
           CompleteRewardIDN, CompleteRewardNeed, BuyAll)
    MORE_FIELDS(productList)

    bool isShowShop() const { return true; }
    bool isHideLobbyIcon() const { return BundlePackageIDN == 1; }
};

// One product of a bundle package, read from the table "Product" of the file "BundlePackage" and keyed by BundleIDN.
struct sd_BundlePackageProduct : PacketData::AProvideItem {
    int32_t BundleIDN{};  // the product's id
    std::string BundleID;
    int32_t IAP_IDN{};  // id of the in-app package that sells the product
    bool IsCompleteReward{};
    pe_ItemType ProvideItemType1{};  // kind of the first provided item
    std::string ProvideItemIDN1;     // item ids of the first provided item
    std::string ProvideItemCount1;   // item counts of the first provided item
    pe_ItemType ProvideItemType2{};  // second provided item, as above
    std::string ProvideItemIDN2, ProvideItemCount2;
    pe_ItemType ProvideItemType3{};  // third provided item
    std::string ProvideItemIDN3, ProvideItemCount3;
    pe_ItemType ProvideItemType4{};  // fourth provided item
    std::string ProvideItemIDN4, ProvideItemCount4;
    std::string Discount;  // text of the product's discount label
    FIELDS_AFTER(PacketData::AProvideItem, BundleIDN, BundleID, IAP_IDN, IsCompleteReward, ProvideItemType1,
                 ProvideItemIDN1, ProvideItemCount1, ProvideItemType2, ProvideItemIDN2, ProvideItemCount2,
                 ProvideItemType3, ProvideItemIDN3, ProvideItemCount3, ProvideItemType4, ProvideItemIDN4,
                 ProvideItemCount4, Discount)

    std::string GetFiledName_Type() const override { return "ProvideItemType{0}"; }
    std::string GetFiledName_Idn() const override { return "ProvideItemIDN{0}"; }
    std::string GetFiledName_Count() const override { return "ProvideItemCount{0}"; }
    int32_t GetTypeCount() const override { return 4; }
};

struct sd_LinkedPromotionReward : PacketData::AProvideItem {
    int32_t LinkedRewardIDN{};  // key of the row
    bool isIAP{};               // the step is bought through the in-app package IAP_IDN
    int32_t IAP_IDN{};          // id of the in-app package that sells the step
    pe_ItemType item1_type{};   // kind of the first item
    std::string item1_idn;      // item ids of the first item
    std::string item1_count;    // item counts of the first item
    pe_ItemType item2_type{};   // second item, as above
    std::string item2_idn, item2_count;
    pe_ItemType item3_type{};  // third item
    std::string item3_idn, item3_count;
    pe_ItemType item4_type{};  // fourth item
    std::string item4_idn, item4_count, Value;
    FIELDS_AFTER(PacketData::AProvideItem, LinkedRewardIDN, isIAP, IAP_IDN, item1_type, item1_idn, item1_count,
                 item2_type, item2_idn, item2_count, item3_type, item3_idn, item3_count, item4_type, item4_idn,
                 item4_count, Value)

    std::string GetFiledName_Type() const override { return "item{0}_type"; }
    std::string GetFiledName_Idn() const override { return "item{0}_idn"; }
    std::string GetFiledName_Count() const override { return "item{0}_count"; }
    int32_t GetTypeCount() const override { return 4; }
};

// One linked promotion, a chain of reward steps that the player unlocks one after another within a time window.
struct sd_LinkedPromotionInfo : Record {
    int32_t LinkedPromotionIDN{};  // key of the row
    std::string ID;
    DateTime PromotionStartAt, PromotionEndAt;
    int32_t MaxVisableObject{};  // nothing reads it
    std::string RewardListInfo;  // ids of the reward steps in the order in which they are unlocked
    std::string ResourceName;    // resource path of the promotion's view
    std::string LobbyIcon;       // sprite name of the promotion's lobby button
    std::vector<int32_t> m_RewardList;
    FIELDS(LinkedPromotionIDN, ID, PromotionStartAt, PromotionEndAt, MaxVisableObject, RewardListInfo, ResourceName,
           LobbyIcon)
    MORE_FIELDS(m_RewardList)
};
