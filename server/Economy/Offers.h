#pragma once
// Packages that open for a while, by the account's progress or by the calendar, and are bought once for each opening.
#include "server/Call.h"

namespace Server {

void AdvanceOffers(Call& call);  // opens what has become due and forgets what is over
// Only at a Connect, because no other answer or notice brings the character package to the client.
void OfferCharacterPackage(Call& call);
std::vector<std::shared_ptr<pd_ShopPackageItemInfo>> PackagesOnOffer(const Call& call);  // unbought and running
std::vector<std::shared_ptr<pd_ResalePromotion>> RunningResales(const Call& call);

// The month's new cards: announced some days ahead, then promoted and boosted for a week.
struct FeaturedCards {
    int32_t promotionIdn = 0;
    ePromotionState state = ePromotionState::None;
    DateTime startsAt, endsAt;
    std::vector<pd_NewPlayerCard> newCards;
    std::vector<pd_PlayerLevelBoosting> levelBoosts;  // the running one, or else the next
};
FeaturedCards FeaturedCardsOf(const Call& call);

// Delivers a package that has been paid for with money; none when it is bought already or was not on offer.
std::optional<Results> DeliverPackage(Call& call, int32_t packageIdn);

}  // namespace Server
