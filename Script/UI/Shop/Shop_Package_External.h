#pragma once
// Base of the shop's package cards whose offer is bought on another screen: bundles, custom packages, events, chains.
#include "Script/UI/Shop/PackageCard.h"

class Shop_Package_External : public PackageCard {
public:
    void SetName(int order) {  // the shelf sorts its cards by name
        Order = order;
        Object().name = Format("{0:D2}_{1}", order, Object().name);
    }

    int Order = 0;
};
