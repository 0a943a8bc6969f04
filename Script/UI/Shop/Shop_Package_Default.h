#pragma once
// A package card that only counts down and leads to another screen.
#include "Script/UI/Shop/OfferItem.h"
#include "Script/UI/Shop/Shop_Package_External.h"

enum class eString : int32_t;

class Shop_Package_Default : public Shop_Package_External {
public:
    struct Look {
        std::string poster;
        eString title, text, button;
        std::vector<OfferItem> contents;
    };

    void Set(const Look& look, DateTime expireTime, Callback<> onBuy);
    void OnClick_Buy() override { OnBuy(); }

private:
    Callback<> OnBuy;
};
