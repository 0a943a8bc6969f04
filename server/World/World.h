#pragma once
// What all accounts share and what moves by time alone: the clubs, the club league and the seasons' rankings.
#include "Script/Records/Clubs.h"
#include "server/Basics.h"

namespace Server {

class GameServer;
class Transaction;

// At the server's start: begins the world of a new database, or resumes the stored one.
void OpenWorld(GameServer& server);
// Adds the computer-run accounts and clubs, and sets the calendar back to the first day of the month before, so that
// the next AdvanceWorld gives them a past. The database must hold no club yet.
void PopulateWorld(Transaction& transaction);

// Does all that is due at `now`, in the order of the due times and once, however long the pause. It is a transaction of
// its own, so none may be open.
void AdvanceWorld(GameServer& server, DateTime now);
DateTime CalendarTime(Transaction& transaction);  // of the last step taken; it stays when the clock is set back

// Takes an account that is about to be erased out of its club, the feeds and the rankings.
void RemoveFromWorld(Transaction& transaction, int64_t account);
pd_User ErasedUser(int64_t account);                           // what results show in its place
pd_User ShownUser(Transaction& transaction, int64_t account);  // of any account that results name

}  // namespace Server
