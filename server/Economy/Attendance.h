#pragma once
// The two attendance books of seven days: one for a new player, one for a player who comes back after a long absence.
#include "server/Call.h"

namespace Server {

void StartAttendance(Call& call);
void AdvanceAttendance(Call& call);  // opens a day of each running book for every midnight that has passed
void NoteLogin(Call& call);          // may start the returning player's book

}  // namespace Server
