#pragma once
// The shop's standing items (chests, gold, gems, event tokens) and the sales on them.
#include "server/Call.h"

namespace Server {

bool IsChanceItem(const pd_ShopItemInfo& item);
// The running sale that covers the item and has a purchase left, which this uses up; none when there is no such sale.
const pd_ShopPromotion* UseSale(Call& call, const pd_ShopItemInfo& item);
void PayForItem(Call& call, const pd_ShopItemInfo& item, const pd_ShopPromotion* sale);
Result GrantItem(Call& call, const pd_ShopItemInfo& item, const pd_ShopPromotion* sale);

}  // namespace Server
