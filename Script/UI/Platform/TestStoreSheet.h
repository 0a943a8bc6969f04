#pragma once
// The test store's question: the product, its price, Buy and Cancel. There is nothing to type.
#include "Script/UI/Platform/StandInSheet.h"
#include "engine/ui/Label.h"

class TestStoreSheet : public StandInSheet {
public:
    static constexpr UIInfoAttribute UIInfo = InfoOf("UI/Prefab/Platform/TestStoreSheet");

    void Set(std::string_view productName, std::string_view priceText);

    Ref<Label> product, price;
    FIELDS_AFTER(StandInSheet, product, price)
};
