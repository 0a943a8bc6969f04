#pragma once
#include "Script/Match/Control/KXCtrlPort.h"

// Draws an order of any kind, with any values, and gives it if the port takes it just now. Only the kinds that end a
// match are left out.
inline void GiveAnyOrder(KXCtrlPort& port, Random& dice) {
    constexpr eCtrlOrder Ends[] = {eCtrlOrder::GiveUp, eCtrlOrder::ClaimWin, eCtrlOrder::Leave};
    constexpr int Values = 40;  // more than any enumeration has that an order names
    const std::span<const eCtrlOrder> kinds = ValuesOf<eCtrlOrder>();
    const eCtrlOrder kind = kinds[static_cast<size_t>(dice.Below(ToInt(kinds.size())))];
    if (std::ranges::count(Ends, kind) > 0) return;
    const auto way = [&] { return dice.Between(-0.2f, 0.2f); };  // metres
    port.Give(CtrlOrder{.eOrder = kind,
                        .iValue = dice.Below(dice.Below(2) == 0 ? 2 : Values),
                        .vValue = {way(), way()},
                        .fRatio = dice.Unit(),
                        .iOther = dice.Below(Values)});
}
