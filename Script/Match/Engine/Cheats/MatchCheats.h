#pragma once
// Decides whether a developer may write into the running match.
#include <string_view>

namespace MatchCheats {

std::string_view Refusal();  // why he may not; empty when he may
inline bool AreAllowed() { return Refusal().empty(); }

// Before a match: switches, balance values and pitches that were changed earlier don't go into one whose server forbids
// cheats.
void TakeBackWhereForbidden();

}  // namespace MatchCheats
