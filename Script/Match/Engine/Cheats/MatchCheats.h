#pragma once
// Decides whether a developer may write into the running match. What he can change before one as well, the switches,
// the balance and the pitches, is changed through here alone; all others read it.
#include "Script/Match/Engine/Cheats/DevSwitches.h"

class HardValueTable;
class PitchingTable;

namespace MatchCheats {

std::string_view Refusal();  // why he may not; empty when he may
inline bool AreAllowed() { return Refusal().empty(); }

// To write there; none while a match runs that doesn't allow it.
DevSwitches* Switches();
HardValueTable* Balance();
PitchingTable* Pitches();
template<class T> void Set(T DevSwitches::*setting, const std::type_identity_t<T>& value) {
    if (DevSwitches* switches = Switches()) switches->*setting = value;
}

// Before a match: what was changed earlier doesn't go into one whose server forbids cheats.
void TakeBackWhereForbidden();

}  // namespace MatchCheats
