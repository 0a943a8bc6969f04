#pragma once

// Packages, the piggy bank and purchases.

#include "Script/Game.h"

namespace StaticData {
struct sd_CustomPackageInfo;
}

namespace PacketData {

// The character package on offer.
struct pd_CharacterPackageInfo : Record {
    int32_t package_idn{}, chest_idn{}, player_idn{};
    bool is_purchased{};
    DateTime disabled_at;
    FIELDS(package_idn, chest_idn, player_idn, is_purchased, disabled_at)
};

// A character package with the player it featured before.
struct pd_CharacterPackage : Record {
    int32_t package_idn{}, chest_idn{}, player_idn{}, prev_player_idn{};
    bool is_purchased{};
    DateTime created_at, disabled_at;
    FIELDS(package_idn, chest_idn, player_idn, prev_player_idn, is_purchased, created_at, disabled_at)
};

// An event package on offer.
struct pd_EventPackage : Record {
    int32_t package_idn{};
    ePackageType package_type{};
    std::vector<int32_t> item_id;
    eGoodsType price_type{};
    int64_t price_value{};
    bool is_purchased{};
    DateTime disabled_at;
    FIELDS(package_idn, package_type, item_id, price_type, price_value, is_purchased, disabled_at)
};

// An event package's content and window.
struct pd_EventpackageData : Record {
    int32_t package_idn{};
    std::string item_idn;
    pe_ItemType item_type{};
    eGoodsType price_type{};
    int64_t price_value{};
    DateTime started_at, ended_at;
    bool is_purchased{};
    FIELDS(package_idn, item_idn, item_type, price_type, price_value, started_at, ended_at, is_purchased)
};

// A player inside a package.
struct pd_PlayerPackage : Record {
    int32_t player_idn{};
    int16_t player_level{};
    int32_t per{};
    bool is_lineup{}, is_max_exp{};
    FIELDS(player_idn, player_level, per, is_lineup, is_max_exp)
};

// A bundle package.
struct pd_BundlePackageInfo : Record {
    int32_t BundlePackageIDN{};
    std::string BundlePackageID;
    DateTime BundlePackageStartAt, BundlePackageEndAt;
    std::string ShowProductItems;
    int32_t CompleteRewardIDN{}, CompleteRewardNeed{};
    FIELDS(BundlePackageIDN, BundlePackageID, BundlePackageStartAt, BundlePackageEndAt, ShowProductItems,
           CompleteRewardIDN, CompleteRewardNeed)
};

// The user's purchases in a bundle package.
struct pd_BundlePackageData : Record {
    int32_t bp_idn{};
    std::vector<int32_t> purchased_package_idn;
    FIELDS(bp_idn, purchased_package_idn)

    bool IsEnableBuyAll() const { return purchased_package_idn.empty(); }
};

// A custom package offered to the user.
struct pd_CustomPackageData : Record {
    int64_t custom_seq{};
    int32_t custom_idn{}, target_idn{};
    std::string reward_data;
    bool is_allpurchased{};
    DateTime expired_at;
    std::vector<int32_t> ListRewardedIndex;
    std::shared_ptr<StaticData::sd_CustomPackageInfo> Table;
    FIELDS(custom_seq, custom_idn, target_idn, reward_data, is_allpurchased, expired_at)
    MORE_FIELDS(ListRewardedIndex, Table)

    void SetListRewardedIndex(bool clear);  // reads it from reward_data; without `clear` only if it is empty
    void AddRewardIndex(int32_t reward);
    int32_t IsEnableBuy(int32_t reward) const;  // 0: the next one to buy, -1: not yet, 1: taken
};

// The active linked promotions.
struct pd_LinkedPromotion : Record {
    std::vector<int32_t> activePromotions;
    FIELDS(activePromotions)
};

// The piggy bank.
struct pd_PiggyBankInfo : Record {
    int32_t piggybank_idn{}, promotion_idn{};
    DateTime expired_time;
    int32_t charge_multiple{};
    int64_t current_charge_point{}, total_charge_point{};
    eGoodsType charge_type{}, currency_type{};
    float price{};
    std::string aosInappID, iosInappID;
    FIELDS(piggybank_idn, promotion_idn, expired_time, charge_multiple, current_charge_point, total_charge_point,
           charge_type, currency_type, price, aosInappID, iosInappID)
};

// A piggy bank's record.
struct pd_PiggyBankData : Record {
    int32_t piggybank_idn{}, promotion_idn{};
    int64_t current_charge_point{}, total_charge_point{};
    bool is_purchased{};
    DateTime expired_at, created_at;
    FIELDS(piggybank_idn, promotion_idn, current_charge_point, total_charge_point, is_purchased, expired_at, created_at)
};

// The purchase proof.
struct pd_PurchaseIap : Record {
    std::string transaction_id, receipt, pay_id, purchase_token, developer_payload, pellark_session_id, local_currency,
        purchase_value, runtime_platform;
    FIELDS(transaction_id, receipt, pay_id, purchase_token, developer_payload, pellark_session_id, local_currency,
           purchase_value, runtime_platform)
};

// The server's verdict on a purchase proof.
struct pd_PurchaseIapResult : Record {
    std::string pay_id, transaction_id, receipt_info, result_code, result_message;
    bool is_success{}, is_duplicated{}, is_first_purchase{};
    FIELDS(pay_id, transaction_id, receipt_info, result_code, result_message, is_success, is_duplicated,
           is_first_purchase)
};

}  // namespace PacketData
