#pragma once
// What the shop renews by the clock: the free chest, the day's cards and looks, and the shard items of the day and
// week.
#include "server/Call.h"

namespace Server {

void StartDailyShop(Call& call);
void AdvanceFreeChests(Call& call);
// Draws the day's cards and looks when they are due. Only requests whose answers show them call this, so that what was
// shown is what is sold.
void RenewDailyShop(Call& call);
std::shared_ptr<pd_DailyShopInfo> DailyShopInfo(const Account& account);

}  // namespace Server
