#pragma once
// Text that a player has typed and that others will see.
#include "server/Basics.h"

namespace Server {

// Without control and direction characters, and with forbidden words covered; none for invalid UTF-8. Brackets stay:
// clients show such text without mark-up.
std::optional<std::string> CleanText(std::string_view typed);
// A club's description or an application's message, cut to length. Refuses the request for invalid UTF-8.
std::string CleanClubText(std::string_view typed);
bool IsFitClubName(std::string_view name);

}  // namespace Server
