#pragma once
// What a member's purchases and finds bring into his club's feed. Without a club these do nothing.
#include "server/Call.h"

namespace Server {

void PostClubGift(Call& buyer, const std::string& product);  // if the product comes with one
void AnnounceLegendaryCard(Call& finder, int32_t card);

}  // namespace Server
