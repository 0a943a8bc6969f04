#pragma once
// The gift box. SendGift and SendHostGift return the gift's number.
#include "server/Call.h"

namespace Server {

int64_t SendGift(Call& call, const std::string& name);  // the gems of that row of the sheet Gifts
int64_t SendHostGift(Call& call, const Item& item);     // throws for an item that the gift box can't show or grant
// Rewards of a season pass that were earned but not claimed. What the gift box can't hold goes straight into the
// account.
void SendPassRewards(Call& call, const Items& rewards);
void AdvanceGifts(Call& call);  // drops those that have expired
bool HasWaitingGift(const Account& account);

}  // namespace Server
