#pragma once
// The golden pass on the shop's shelf, for an account that doesn't hold it.
#include "Script/UI/Shop/PackageCard.h"

class Shop_SeasonPass : public PackageCard {
public:
    void Set();
    void OnClick_Buy() override;
};
