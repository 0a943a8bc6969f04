#pragma once
// One uniform on the shelf of the inventory.
#include "Script/UI/Profile/AppearanceTile.h"

namespace StaticData {
struct sd_UniformInfo;
}

class UniformInvenItem : public AppearanceTile {
public:
    // The ways to get a uniform. With None it is sold at its own price; Active_GoldenPass: in the pass that runs now.
    static constexpr std::string_view ROUTE_GOLDENPASS = "GoldenPass", ROUTE_ACITVE_GOLDENPASS = "Active_GoldenPass",
                                      ROUTE_DAILY = "Daily", ROUTE_EVENT = "Event", ROUTE_NONE = "None";
    enum eState { None = 0, Equip = 1, Gain = 2, Lock = 4, New = 8 };  // a set of bits
    struct ItemData {
        const StaticData::sd_UniformInfo* UniformInfo = nullptr;
        int State = None;
        std::string Route = {};
        eGoodsType PriceType = eGoodsType::None;
        int64_t Price = 0;

        bool IsForSale() const { return Route == ROUTE_NONE || Route == ROUTE_DAILY; }
        int Weight() const;  // the heaviest stands first
    };
    FIELDS_AFTER(AppearanceTile)

    void Set(const ItemData& data, bool isChosen, Callback<> onSelect);
    void OnClick_Me() override { Callback<>{OnSelect}(); }

private:
    Callback<> OnSelect;
};
