#pragma once
// The batting order of the ranked squad. Cards below the mode's least level are shown and graphed at that level.
#include "Script/UI/Cards/BatterOrder.h"

class VexorBatterOrder : public BatterOrder {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/VexorLeague/CardMenu_BatterOrder_Vexor",
                                            .UIType = eUIType::Modeless,
                                            .IsCheckBackKey = true};
    FIELDS_AFTER(BatterOrder)

    void Set(Order order, Callback<const Order&> onSave) {
        BatterOrder::Set(PacketData::eLineupType::VexorLeague, std::move(order), std::move(onSave));
    }
};
