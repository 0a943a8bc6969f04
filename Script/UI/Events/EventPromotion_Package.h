#pragma once
// The package of event tokens that is sold in the store. It shows no countdown: its view has one.
#include "Script/UI/Shop/Shop_Package.h"

class EventPromotion_Package : public Shop_Package {
public:
    using Shop_Package::Set;

private:
    void Set(const Row& row) override;
};
