#pragma once
// What an offer costs, and how a price button of the kit (UI/Menu/Price) shows it.
#include "Script/Game.h"

class MenuButton;

struct OfferPrice {
    static OfferPrice InStore(std::string inAppID) { return {eGoodsType::CASH, 0, std::move(inAppID)}; }
    // Of a table row with CurrencyType, Price and AosInappID. A price in goods is rounded up.
    template<class Row> static OfferPrice Of(const Row& row) {
        return {row.CurrencyType, static_cast<int64_t>(std::ceil(row.Price)), row.AosInappID};
    }

    bool IsCash() const { return currency == eGoodsType::CASH; }
    bool IsFree() const;       // also for the price of an advert
    std::string Text() const;  // "1,200", the store's price text, or "FREE"

    // `formerPrice` is struck through beside it. A Sun button stays Sun; any other turns Leaf when free, else Ink.
    void ShowOn(MenuButton& button, std::string_view formerPrice = {}) const;
    // Shows a word in place of a price, after an icon of the kit if one is named.
    static void ShowWord(MenuButton& button, std::string_view word, std::string_view icon = "None");

    eGoodsType currency = eGoodsType::None;  // None: free. AD: an advert. CASH: the store's price of `inAppID`
    int64_t amount = 0;
    std::string inAppID = {};
};
