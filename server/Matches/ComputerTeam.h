#pragma once
// The opponent of a player who finds no other. The player's own client plays it; the server only says who it is.
#include "server/Matches/MatchTeam.h"

struct Club;

namespace Server {

struct Account;

// A club's team, named "CPU ...", about as strong as the player's. Its account is the negative room number.
MatchTeam ComputerTeam(const Club& club, int64_t room, const Account& player, const MatchTeam& playersTeam,
                       const MatchMode& mode);
const Club& DrawClub(const MatchTeam& opponent);  // one that doesn't wear the opponent's uniform

// How well the computer plays a person's team while that person is away.
pd_AIDifficulty StandInSkill();

}  // namespace Server
