#include "Script/UI/ClubLeague/ClubLeagueStart.h"

DESCRIBE(ClubLeagueStart)
