#pragma once
// The opponent of a player who finds no other. The player's own client plays it; the server only says who it is.
#include "server/Matches/MatchTeam.h"

struct Club;

namespace Server {

struct Account;

// A club's team, named "CPU ...", as strong as befits the player's league. Its account is the negative room number.
MatchTeam ComputerTeam(const Club& club, int64_t room, const Account& player, const MatchTeam& playersTeam,
                       const MatchMode& mode);
// One that doesn't wear the player's uniform. Beginners meet no special skills.
const Club& DrawClub(const Account& player);

// How well the computer plays a person's team while that person is away.
pd_AIDifficulty StandInSkill();

}  // namespace Server
