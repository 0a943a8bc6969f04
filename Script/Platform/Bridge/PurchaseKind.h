#pragma once
// What differs between the kinds of product that are sold for real money: how a payment is reported to the game
// server, and where the answer holds its verdict.
#include "Script/Platform/Bridge/Payment.h"

namespace Platform {

struct PurchaseKind {
    struct Verdict {
        std::string result_message, transaction_id, pay_id;
        bool is_duplicated = false, is_first_purchase = false;
        bool* is_success = nullptr;  // inside the answer
    };
    // Awaiting it sends the report and gives the answer, or none. Empty when the product is not of this kind.
    using Report = std::optional<Routine<std::shared_ptr<Record>>>;
    enum class eFinishWith { AnswerIds, PaymentIds };

    static const PurchaseKind* Of(const std::type_info& ackType);  // none for a class that answers no purchase

    const std::type_info& ackType;
    Report (*makeReport)(const Purchase_Respone& purchase, const PriceInfo& price);
    std::optional<Verdict> (*verdictOf)(Record& ack);  // none for an answer that lacks it
    eFinishWith finishWith;
    void (*onGranted)(const Record& ack) = nullptr;  // what this kind does besides, once for each payment
};

}  // namespace Platform
