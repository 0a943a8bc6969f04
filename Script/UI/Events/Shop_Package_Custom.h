#pragma once
// The shop's card of the first live custom package of one kind. When that ends, the next one takes its place.
#include "Script/ClientGameData/CustomPackage.h"
#include "Script/UI/Shop/Shop_Package_External.h"

class Shop_Package_Custom : public Shop_Package_External {
public:
    using Package = ClientGameData::CustomPackage::Package;

    void Set(Package package, int order);  // an order below 1 keeps the card's own
    void OnClick_Buy() override;

private:
    void Show();
    void UpdatePackage();

    Package data;
};
