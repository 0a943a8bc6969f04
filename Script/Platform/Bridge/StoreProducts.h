#pragma once
// What the design tables sell for real money, by store product id.
#include "Script/Game.h"

namespace Platform::StoreProducts {

// Passes, packages, shop items, external packages and piggy banks, in that order. The first row of an id counts.
OrderedMap<std::string, double> TablePrices();
std::string DisplayName(std::string_view inAppID);  // empty when the tables give it none
std::string NameOnSheet(std::string_view inAppID);  // never empty

// "4.99 TEST", without a currency sign, so that nobody takes a test price for a real one.
inline CurrencyForm TestCurrencyForm() { return {.symbol = "TEST", .symbolLast = true}; }

}  // namespace Platform::StoreProducts
