#pragma once
// The accounts and clubs that the computer runs, so that one player alone finds a club to join and rankings to climb.
// Their names begin with "CPU ". They have no login; their results are drawn from the world's seed, not played.
#include "server/Call.h"

namespace Server {

void CreateComputerAccounts(Transaction& transaction);  // with their clubs, and the seed
// In place of Call::Advance: sets trophies and ranked points, which depend on nothing but the seed and the time.
void AdvanceComputerAccount(Call& call);
void AdvanceComputerAccounts(Transaction& transaction);  // all of them, so that the rankings show the present
// For its profile: a computer-run account stores only the nine that play, and its number follows its strength.
int FoundCards(const Account& account);

// Dice that are the same whenever they are asked for with the same arguments.
enum class ComputerDraw { Creation, Trophies, RankedPoints, LeagueDay };
Random ComputerDice(Transaction& transaction, ComputerDraw purpose, int64_t subject, int64_t period);

}  // namespace Server
