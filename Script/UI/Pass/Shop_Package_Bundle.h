#pragma once
// A bundle's card on the shop's shelf. It leads to the bundle's screen.
#include "Script/UI/Shop/Shop_Package_External.h"

struct sd_BundlePackage;

class Shop_Package_Bundle : public Shop_Package_External {
public:
    void Set(const sd_BundlePackage& bundle);
    void OnClick_Buy() override;

private:
    int bp_idn = 0;
};
