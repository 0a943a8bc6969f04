#pragma once
// What a match needs from an account before it begins, and what it changes there when it ends.
#include "server/Call.h"
#include "server/Matches/Room.h"

namespace Server {

bool MayPlay(const Call& call, const MatchMode& mode);

// Marks the account as being in that room, and takes its stake.
void EnterMatch(Call& call, const MatchSetup& setup);

// Pays the result and clears the mark, so that it can't be paid again: without the mark of this room nothing changes,
// and the stored answer comes back.
PVP::EndGameAck SettleMatch(Call& call, const Room& room, const MatchOutcome& outcome);

// Notes that the games of these two kept disagreeing, and returns with how many opponents that has happened of late.
int NoteDispute(Call& call, int64_t opponent);

// Clears the mark of a room that no longer exists, as after a restart of the server, and returns the stake.
void ForgetLostMatch(Call& call);

std::vector<std::shared_ptr<pd_PlayerGlobalSkill>> HittingStreaks(const Account& account);

}  // namespace Server
