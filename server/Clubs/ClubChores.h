#pragma once
// What happens in a club by time alone: requests, applications and invitations run out, and computer-run accounts
// answer, apply, give cards and ask for some.
#include "server/Clubs/ClubCall.h"

namespace Server {

// Fits the computer's plans to the club as it now is. Returns when the next chore is due, if any is.
std::optional<DateTime> PlanChores(ClubCall& club);
void DoChores(ClubCall& club);  // all that are due at the transaction's time

}  // namespace Server
