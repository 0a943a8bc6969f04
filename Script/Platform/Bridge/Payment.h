#pragma once
// A payment with the store, on its way to the game server.
#include "Script/Platform/Sdk/Constants.h"
#include "Script/Records/PurchaseCS.h"

namespace Platform {

using ZormaPlus::Corex::Constants::ResponseCode;

// One payment as the platform SDK describes it.
struct PayInfo : Record {
    std::string store_product_id, transaction_id, pay_id;
    std::string purchased_time;  // Unix time in milliseconds
    bool is_already_purchased{};
    std::string purchase_token;
    std::string user_payload;  // what the game gave with the purchase: a promotion number, or nothing
    std::string transaction_type, restore_count, store_product_type, developer_payload, google_purchase_token;
    // The verdict of a retry: result_code is "000" and error_code empty for a payment that can be delivered.
    bool is_token_finish{};
    std::string error_code, wrong_member, result_code, result_msg;
    FIELDS(store_product_id, transaction_id, pay_id, purchased_time, is_already_purchased, purchase_token, user_payload,
           transaction_type, restore_count, store_product_type, developer_payload, google_purchase_token,
           is_token_finish, error_code, wrong_member, result_code, result_msg)

    PurchaseCS SupportRecord(ePurchaseError error) const;
};

struct PriceInfo {
    std::string currency;  // ISO 4217; empty or "USD" for a price from the tables
    double price = 0;
    bool isLocal = false;  // from the tables, before the store has answered
};

// The store's answer to a purchase.
struct Respone {
    ResponseCode respone_code = ResponseCode::SUCCESS;
    ZormaPlus::Corex::Constants::ErrorCode result_code{};  // the reason for MARKET_FAIL

    std::string ErrorText() const;  // for the player
};

// One purchase: the request, and once the store has answered, the payment.
struct Purchase_Respone {
    explicit Purchase_Respone(std::string_view inAppID);
    explicit Purchase_Respone(PayInfo retried) : payInfo(std::move(retried)), IsDev(false) {}

    void Set(std::string_view message);  // takes the SDK's answer
    void SetUserPayload(int value);
    int GetUserPayload(int otherwise) const;

    PayInfo payInfo;
    Respone respone;
    bool IsDev = true;  // the payment does not come from the store
};

// How a purchase has ended.
template<class Ack> struct PurchaseOutcome {
    ResponseCode code = ResponseCode::SUCCESS;  // anything else: nothing was paid, and the player has been told
    std::shared_ptr<Ack> ack;                   // none when the server was not asked or did not answer
    bool delivered = false;                     // the server has granted the goods now, not earlier
};

}  // namespace Platform
