#pragma once
// The day's ladder of rewarded adverts. The server can't check a viewing; the ladder's length is the only limit.
#include "server/Call.h"

namespace Server {

void RenewAdvertLadder(Call& call);
std::shared_ptr<pd_OutGameAdsInfo> AdvertLadderInfo(const Account& account);

}  // namespace Server
