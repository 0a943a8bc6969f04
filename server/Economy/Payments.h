#pragma once
// Purchases for money. The server knows only the test store, whose payments cost nothing.
#include "server/Call.h"

namespace Server {

struct PaymentProof {
    std::string transactionId, payId;  // both empty in a developer's report, which comes without a store
};
PaymentProof ProofIn(const std::shared_ptr<pd_PurchaseIap>& info);

// The road of every purchase: checks the proof, calls `deliver` once for a payment that is new, and records it.
// `deliver` either grants the goods and returns None, or changes nothing and returns the reason. Never refuses the
// request: the client can finish a payment only with an answer.
pd_PurchaseIapResult TakePayment(Call& call, PaymentProof proof, const std::string& product,
                                 const std::function<ePurchaseError()>& deliver);

// Whether an offer with that end is still delivered: a payment may be reported some time after it was made.
bool HonoursPayment(const Call& call, DateTime offerEnd);

}  // namespace Server
