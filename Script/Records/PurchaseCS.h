#pragma once
#include "Script/Game.h"

// What customer support needs to know of a store purchase that the server refused.
struct PurchaseCS : Record {
    std::string inAppID, payID, transactionID;
    ePurchaseError errorCode{};
    FIELDS(inAppID, payID, transactionID, errorCode)
};
