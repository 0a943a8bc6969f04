#pragma once
// Members ask their club for copies of a card, and the others give them one by one.
#include "server/Account.h"
#include "server/Clubs/ClubCall.h"

namespace Server {

CardRequest* FindCardRequest(ClubRecord& club, int64_t seq);
void PostCardRequest(ClubCall& club, int64_t asker, int32_t card, int league);  // replaces his earlier one
void ExpireCardRequest(ClubCall& club, int64_t seq);

bool HasSpareCopy(const OwnedCard& card);
bool MayGiveMore(const Channel::Donation& request, int64_t donor, int donorsLeague);
// The asker's and the club's share of one donation. A request that is now full is removed.
void DeliverCard(ClubCall& club, CardRequest& request, int64_t donor);

// Epic cards may be asked for on Saturday and Sunday, as the weekend's first request.
bool HasWeekendRequest(const Call& call);

}  // namespace Server
