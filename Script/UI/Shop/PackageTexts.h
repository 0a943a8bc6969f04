#pragma once
// What a package of the server's list says about itself.
#include "Script/Data/Tables/Records/Shop.h"

struct PackageTexts {
    // `playerName`: of the card that the package features, or empty.
    static PackageTexts Of(const StaticData::sd_ShopInfoPackageData& row, std::string_view playerName);
    static bool FeaturesPlayer(eShopPackageCondition condition);  // parameter_1 of its entry is a card

    std::string title;
    std::string lead, detail;  // two lines of description
    std::string value;         // how many times its price it is worth, as "x4"
};
