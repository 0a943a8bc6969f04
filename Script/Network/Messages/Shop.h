#pragma once

// Requests about the shop and purchases.

#include "Script/Game.h"
#include "Script/Records/Enums.h"
#include "Script/Records/Message.h"

namespace PacketData {
struct pd_CustomPackageData;
struct pd_DailyFreeChestInfo;
struct pd_DailyShopInfo;
struct pd_DailyShopUniformEmojiData;
struct pd_DailySlotInfo;
struct pd_GetItemResult;
struct pd_PiggyBankInfo;
struct pd_PromotionData;
struct pd_PurchaseIap;
struct pd_PurchaseIapResult;
struct pd_SeasonPassData;
struct pd_ShopPackageItemInfo;
struct pd_ShopPromotion;
struct pd_ShopRefreshWithDetails;
}  // namespace PacketData

namespace Tcp::Session::Game {

using namespace PacketData;

struct ShopInfoRequestAck : Network::TcpAck {
    std::vector<std::shared_ptr<pd_ShopPromotion>> promote_info;
    std::vector<std::shared_ptr<pd_PromotionData>> purchased_promotion_data;
    std::vector<std::shared_ptr<pd_ShopPackageItemInfo>> package_infos;
    FIELDS_AFTER(Network::TcpAck, promote_info, purchased_promotion_data, package_infos)
};

// Asks for the shop's promotions, the promotions already bought and the packages.
struct ShopInfoRequest : Network::TcpRepeatableInvoke<ShopInfoRequestAck> {
    bool bInit{}, character_promotion_request{};
    FIELDS_AFTER(Network::ITcpInvoke, bInit, character_promotion_request)
};

struct ShopItemPurchaseAck : Network::TcpAck {
    std::shared_ptr<pd_GetItemResult> result;
    int32_t promotion_added_value{};
    FIELDS_AFTER(Network::TcpAck, result, promotion_added_value)
};

// Buys a shop item with in-game currency (also from an event promotion's shop, then with is_promotion_request).
struct ShopItemPurchase : Network::TcpInvoke<ShopItemPurchaseAck> {
    int32_t item_idn{};
    bool is_promotion_request{};
    FIELDS_AFTER(Network::ITcpInvoke, item_idn, is_promotion_request)
};

struct DailyShopGetAck : Network::TcpAck {
    DateTime next_daily_shop_refresh_date;
    std::vector<std::shared_ptr<pd_ShopRefreshWithDetails>> daily_shop_infos;
    FIELDS_AFTER(Network::TcpAck, next_daily_shop_refresh_date, daily_shop_infos)
};

// Asks for the daily shop's offers and when they renew.
struct DailyShopGet : Network::TcpRepeatableInvoke<DailyShopGetAck> {
    FIELDS_AFTER(Network::ITcpInvoke)
};

struct WeeklyShopGetAck : Network::TcpAck {
    DateTime next_weekly_shop_refresh_date;
    std::vector<std::shared_ptr<pd_ShopRefreshWithDetails>> weekly_shop_infos;
    FIELDS_AFTER(Network::TcpAck, next_weekly_shop_refresh_date, weekly_shop_infos)
};

// Asks for the weekly shop's offers and when they renew.
struct WeeklyShopGet : Network::TcpRepeatableInvoke<WeeklyShopGetAck> {
    FIELDS_AFTER(Network::ITcpInvoke)
};

struct PurchaseDailyFreeChestAck : Network::TcpAck {
    std::shared_ptr<pd_GetItemResult> result_chest;
    std::shared_ptr<pd_DailyFreeChestInfo> freechest_info;
    FIELDS_AFTER(Network::TcpAck, result_chest, freechest_info)
};

// Takes the daily free chest.
struct PurchaseDailyFreeChest : Network::TcpInvoke<PurchaseDailyFreeChestAck> {
    FIELDS_AFTER(Network::ITcpInvoke)
};

struct PurchaseDailyItemAck : Network::TcpAck {
    bool is_expired{};
    std::shared_ptr<pd_DailySlotInfo> purchased_item;
    std::shared_ptr<pd_DailyShopUniformEmojiData> purchased_emoji_uniform;
    std::shared_ptr<pd_GetItemResult> result;
    FIELDS_AFTER(Network::TcpAck, is_expired, purchased_item, purchased_emoji_uniform, result)
};

// Buys a slot of the daily offers (a card slot, or a uniform or emoji slot).
struct PurchaseDailyItem : Network::TcpInvoke<PurchaseDailyItemAck> {
    pe_ItemType item_type{};
    int32_t slot_idn{};
    FIELDS_AFTER(Network::ITcpInvoke, item_type, slot_idn)
};

struct PurchaseDailyShopAck : Network::TcpAck {
    std::shared_ptr<pd_GetItemResult> result;
    std::shared_ptr<pd_ShopRefreshWithDetails> updated_item;
    FIELDS_AFTER(Network::TcpAck, result, updated_item)
};

// Buys a daily-shop item.
struct PurchaseDailyShop : Network::TcpInvoke<PurchaseDailyShopAck> {
    int32_t shop_item_idn{};
    FIELDS_AFTER(Network::ITcpInvoke, shop_item_idn)
};

struct PurchaseWeeklyShopAck : Network::TcpAck {
    std::shared_ptr<pd_GetItemResult> result;
    std::shared_ptr<pd_PurchaseIapResult> iap_result;
    std::shared_ptr<pd_ShopRefreshWithDetails> updated_item;
    FIELDS_AFTER(Network::TcpAck, result, iap_result, updated_item)
};

// Buys a weekly-shop item.
struct PurchaseWeeklyShop : Network::TcpInvoke<PurchaseWeeklyShopAck> {
    int32_t shop_item_idn{};
    std::shared_ptr<pd_PurchaseIap> iap_info;
    FIELDS_AFTER(Network::ITcpInvoke, shop_item_idn, iap_info)
};

struct PurchaseShopRefreshAck : Network::TcpAck {
    std::shared_ptr<pd_DailyShopInfo> daily_shop_infos;
    DateTime slot_refresh_at;
    FIELDS_AFTER(Network::TcpAck, daily_shop_infos, slot_refresh_at)
};

// Renews the free chest and/or the daily slots when they have expired.
struct PurchaseShopRefresh : Network::TcpInvoke<PurchaseShopRefreshAck> {
    bool freechest_refresh{}, slot_refresh{};
    FIELDS_AFTER(Network::ITcpInvoke, freechest_refresh, slot_refresh)
};

struct PurchaseEventPackageAck : Network::TcpAck {
    int32_t error_code{};
    std::shared_ptr<pd_GetItemResult> result_chest;
    FIELDS_AFTER(Network::TcpAck, error_code, result_chest)
};

// Buys an event or character package with in-game currency.
struct PurchaseEventPackage : Network::TcpInvoke<PurchaseEventPackageAck> {
    int32_t package_idn{};
    ePackageType package_type{};
    FIELDS_AFTER(Network::ITcpInvoke, package_idn, package_type)
};

struct PurchasePackageitemCheckAck : Network::TcpAck {
    int32_t result{};
    FIELDS_AFTER(Network::TcpAck, result)
};

// Asks before a package is bought with money whether it may be bought.
struct PurchasePackageitemCheck : Network::TcpRepeatableInvoke<PurchasePackageitemCheckAck> {
    int32_t item_idn{};
    FIELDS_AFTER(Network::ITcpInvoke, item_idn)
};

struct PurchaseSeasonpassCheckAck : Network::TcpAck {
    int32_t result{};
    FIELDS_AFTER(Network::TcpAck, result)
};

// Asks before a season pass is bought.
struct PurchaseSeasonpassCheck : Network::TcpRepeatableInvoke<PurchaseSeasonpassCheckAck> {
    int32_t season_idn{};
    FIELDS_AFTER(Network::ITcpInvoke, season_idn)
};

struct PurchaseGrowthFundCheckAck : Network::TcpAck {
    bool result{};
    FIELDS_AFTER(Network::TcpAck, result)
};

struct PurchaseGrowthFundCheck : Network::TcpInvoke<PurchaseGrowthFundCheckAck> {
    eGrowthFundType item_type{};
    FIELDS_AFTER(Network::ITcpInvoke, item_type)
};

struct PurchaseIAPItemAck : Network::TcpAck {
    std::shared_ptr<pd_PurchaseIapResult> iap_result;
    std::shared_ptr<pd_GetItemResult> purchased_item;
    FIELDS_AFTER(Network::TcpAck, iap_result, purchased_item)
};

// Reports of purchases. Their store_id may be empty or absent, which are different texts on the wire; only the piggy
// bank's report uses it.

// A bought shop item (a currency pack and the like).
struct PurchaseIAPItem : Network::TcpInvoke<PurchaseIAPItemAck> {
    std::optional<std::string> store_id;
    std::string item_id;
    bool is_promotion_request{};
    std::shared_ptr<pd_PurchaseIap> iap_info;
    FIELDS_AFTER(Network::ITcpInvoke, store_id, item_id, is_promotion_request, iap_info)
};

// The ...Dev reports are a developer's purchases, made without the store.
struct PurchaseIAPItemDev : Network::TcpInvoke<PurchaseIAPItemAck> {
    std::optional<std::string> store_id;
    std::string item_id;
    bool is_promotion_request{};
    std::shared_ptr<pd_PurchaseIap> iap_info;
    FIELDS_AFTER(Network::ITcpInvoke, store_id, item_id, is_promotion_request, iap_info)
};

struct PurchaseIAPPackageAck : Network::TcpAck {
    std::vector<std::shared_ptr<pd_GetItemResult>> purchased_item;
    std::vector<std::shared_ptr<pd_ShopPackageItemInfo>> package_infos;
    std::shared_ptr<pd_PurchaseIapResult> purchase_iap_result;
    FIELDS_AFTER(Network::TcpAck, purchased_item, package_infos, purchase_iap_result)
};

// A bought package.
struct PurchaseIAPPackage : Network::TcpInvoke<PurchaseIAPPackageAck> {
    std::optional<std::string> store_id;
    std::string item_id;
    int32_t promotion_idn{};
    int64_t purchased_time{};
    std::shared_ptr<pd_PurchaseIap> iap_info;
    FIELDS_AFTER(Network::ITcpInvoke, store_id, item_id, promotion_idn, purchased_time, iap_info)
};

struct PurchaseIAPPackageDev : Network::TcpInvoke<PurchaseIAPPackageAck> {
    std::optional<std::string> store_id;
    std::string item_id;
    int32_t promotion_idn{};
    int64_t purchased_time{};
    std::shared_ptr<pd_PurchaseIap> iap_info;
    FIELDS_AFTER(Network::ITcpInvoke, store_id, item_id, promotion_idn, purchased_time, iap_info)
};

struct PurchasePiggyBankIAPAck : Network::TcpAck {
    std::string pay_id, transaction_id, receipt_info;
    std::vector<std::shared_ptr<pd_GetItemResult>> purchased_item;
    bool is_success{}, is_duplicated{};
    std::string result_code, result_message;
    bool is_first_purchase{};
    std::shared_ptr<pd_PiggyBankInfo> piggybank_info;
    FIELDS_AFTER(Network::TcpAck, pay_id, transaction_id, receipt_info, purchased_item, is_success, is_duplicated,
                 result_code, result_message, is_first_purchase, piggybank_info)
};

// Reports that the piggy bank was bought and is to be broken open.
struct PurchasePiggyBankIAP : Network::TcpInvoke<PurchasePiggyBankIAPAck> {
    std::string store_id, transaction_id, receipt, pay_id, purchase_token, developer_payload, pellark_session_id,
        local_currency, purchase_value, runtime_platform;
    bool is_response_dev{};  // a developer's purchase, made without the store
    FIELDS_AFTER(Network::ITcpInvoke, store_id, transaction_id, receipt, pay_id, purchase_token, developer_payload,
                 pellark_session_id, local_currency, purchase_value, runtime_platform, is_response_dev)
};

struct PurchaseSeasonPassIAPAck : Network::TcpAck {
    std::string pay_id, transaction_id, receipt_info;
    bool is_success{}, is_duplicated{};
    std::shared_ptr<pd_SeasonPassData> seasonpass_data;
    std::string result_code, result_message;
    bool is_first_purchase{};
    std::vector<std::shared_ptr<pd_GetItemResult>> purchased_item;
    FIELDS_AFTER(Network::TcpAck, pay_id, transaction_id, receipt_info, is_success, is_duplicated, seasonpass_data,
                 result_code, result_message, is_first_purchase, purchased_item)
};

// A bought season pass.
struct PurchaseSeasonPassIAP : Network::TcpInvoke<PurchaseSeasonPassIAPAck> {
    std::optional<std::string> store_id;
    std::string item_id, transaction_id, receipt, pay_id, purchase_token, developer_payload, pellark_session_id,
        local_currency, purchase_value, runtime_platform;
    FIELDS_AFTER(Network::ITcpInvoke, store_id, item_id, transaction_id, receipt, pay_id, purchase_token,
                 developer_payload, pellark_session_id, local_currency, purchase_value, runtime_platform)
};

struct PurchaseSeasonPassIAPDev : Network::TcpInvoke<PurchaseSeasonPassIAPAck> {
    std::optional<std::string> store_id;
    std::string item_id;
    FIELDS_AFTER(Network::ITcpInvoke, store_id, item_id)
};

struct PurchaseGrowthFundIAPAck : Network::TcpAck {
    std::string pay_id, transaction_id, receipt_info;
    bool is_success{}, is_duplicated{};
    std::string result_code, result_message;
    bool is_first_purchase{};
    FIELDS_AFTER(Network::TcpAck, pay_id, transaction_id, receipt_info, is_success, is_duplicated, result_code,
                 result_message, is_first_purchase)
};

// A bought growth fund of the given type.
struct PurchaseGrowthFundIAP : Network::TcpInvoke<PurchaseGrowthFundIAPAck> {
    std::optional<std::string> store_id;
    std::string item_id;
    eGrowthFundType type{};
    std::string transaction_id, receipt, pay_id, purchase_token, developer_payload, pellark_session_id, local_currency,
        purchase_value, runtime_platform;
    FIELDS_AFTER(Network::ITcpInvoke, store_id, item_id, type, transaction_id, receipt, pay_id, purchase_token,
                 developer_payload, pellark_session_id, local_currency, purchase_value, runtime_platform)
};

struct PurchaseGrowthFundIAPDev : Network::TcpInvoke<PurchaseGrowthFundIAPAck> {
    std::optional<std::string> store_id;
    std::string item_id;
    eGrowthFundType type{};
    FIELDS_AFTER(Network::ITcpInvoke, store_id, item_id, type)
};

struct PiggyBankInfoGetAck : Network::TcpAck {
    std::shared_ptr<pd_PiggyBankInfo> piggybank_info;
    FIELDS_AFTER(Network::TcpAck, piggybank_info)
};

struct PiggyBankInfoGet : Network::TcpInvoke<PiggyBankInfoGetAck> {
    FIELDS_AFTER(Network::ITcpInvoke)
};

struct CustomPackageAllDataGetAck : Network::TcpAck {
    std::vector<std::shared_ptr<pd_CustomPackageData>> custom_package_data;
    FIELDS_AFTER(Network::TcpAck, custom_package_data)
};

// Asks for all custom packages of the user (the client model renews its list with it).
struct CustomPackageAllDataGet : Network::TcpInvoke<CustomPackageAllDataGetAck> {
    FIELDS_AFTER(Network::ITcpInvoke)
};

struct CustomPackageDataGetAck : Network::TcpAck {
    std::vector<int32_t> completed_reward;
    FIELDS_AFTER(Network::TcpAck, completed_reward)
};

struct CustomPackageDataGet : Network::TcpInvoke<CustomPackageDataGetAck> {
    int64_t custom_seq{};
    FIELDS_AFTER(Network::ITcpInvoke, custom_seq)
};

struct CustomPackageFreeRewardGetAck : Network::TcpAck {
    std::vector<std::shared_ptr<pd_GetItemResult>> result;
    FIELDS_AFTER(Network::TcpAck, result)
};

// Takes a free reward step of a custom package.
struct CustomPackageFreeRewardGet : Network::TcpInvoke<CustomPackageFreeRewardGetAck> {
    int64_t custom_seq{};
    int32_t reward_idn{};
    FIELDS_AFTER(Network::ITcpInvoke, custom_seq, reward_idn)
};

struct BundlePackageCompleteRewardRequestAck : Network::TcpAck {
    std::vector<std::shared_ptr<pd_GetItemResult>> result;
    FIELDS_AFTER(Network::TcpAck, result)
};

// Claims the completion reward of a bundle package whose parts were all bought.
struct BundlePackageCompleteRewardRequest : Network::TcpInvoke<BundlePackageCompleteRewardRequestAck> {
    int32_t bundle_package_idn{}, reward_package_idn{};
    FIELDS_AFTER(Network::ITcpInvoke, bundle_package_idn, reward_package_idn)
};

struct LinkedPromotionDataRequestAck : Network::TcpAck {
    std::vector<int32_t> completed_reward;
    FIELDS_AFTER(Network::TcpAck, completed_reward)
};

// Asks which reward steps of a linked promotion were already taken.
struct LinkedPromotionDataRequest : Network::TcpRepeatableInvoke<LinkedPromotionDataRequestAck> {
    int32_t linkedpromotion_idn{};
    FIELDS_AFTER(Network::ITcpInvoke, linkedpromotion_idn)
};

struct LinkedPromotionFreeRewardGetAck : Network::TcpAck {
    std::vector<std::shared_ptr<pd_GetItemResult>> result;
    FIELDS_AFTER(Network::TcpAck, result)
};

// Claims a free reward step of a linked promotion.
struct LinkedPromotionFreeRewardGet : Network::TcpInvoke<LinkedPromotionFreeRewardGetAck> {
    int32_t linkedpromotion_idn{}, reward_idn{};
    FIELDS_AFTER(Network::ITcpInvoke, linkedpromotion_idn, reward_idn)
};

// The piggy bank's new state (after a match added to it).
struct S2C_PiggyBankUpdate : Network::TcpS2C {
    std::shared_ptr<pd_PiggyBankInfo> piggybank_info;
    FIELDS_AFTER(Network::TcpS2C, piggybank_info)
};

}  // namespace Tcp::Session::Game
