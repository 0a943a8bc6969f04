#pragma once
// Friendly rooms that their hosts have shared with their clubs. The entry in the feed follows the room and its match.
#include "server/Clubs/ClubCall.h"
#include "server/Matches/MatchMode.h"

namespace Server {

class Room;
class Transaction;
struct MatchOutcome;

// Adds the entry of a waiting room to the feed. The caller completes it and tells the club.
Channel::FriendlyMatch& PostFriendlyMatch(ClubCall& club, int64_t host, eGameMode mode);
void NoteSharedMatchBegun(Transaction& transaction, SharedMatch shared, int64_t guest);
void NoteSharedMatchEnded(Transaction& transaction, const Room& room, const MatchOutcome& outcome);
void CancelSharedMatch(Transaction& transaction, SharedMatch shared);  // unless it has been played to its end

void WithdrawSharedRoom(ClubCall& club, int64_t host);  // of a member who leaves: closes it if it still waits
void DropUnfinishedMatches(Transaction& transaction);   // at the server's start, when no room exists

}  // namespace Server
