#pragma once
// Takes the account that is logged in to a match against the server's computer, for samples and tests. These functions
// step the loop until they are done.
#include "Script/Records/Enums.h"

namespace SampleMatch {

void PrepareRankedSquad();  // from the account's line-up and its highest cards
void Enter(PacketData::eGameMode mode);

}  // namespace SampleMatch
