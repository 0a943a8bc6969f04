#pragma once
// The gift box. Both ways of sending return the gift's number.
#include "server/Call.h"

namespace Server {

int64_t SendGift(Call& call, const std::string& name);  // the gems of that row of the sheet Gifts
int64_t SendHostGift(Call& call, const Item& item);     // throws for an item that the gift box can't show or grant
void AdvanceGifts(Call& call);                          // drops those that have expired
bool HasWaitingGift(const Account& account);

}  // namespace Server
