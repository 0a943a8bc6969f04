#pragma once

// Clubs, stadiums and umpires.

#include "engine/reflect/Reflect.h"

// The club of a player card.
NAMED_ENUM(eCLUB, NONE = 0, CLUB_01, CLUB_02, CLUB_03, CLUB_04, CLUB_05, CLUB_06, CLUB_07, CLUB_08, CLUB_09, CLUB_10,
           CLUB_11, CLUB_12, CLUB_13, CLUB_14, CLUB_15, CLUB_16, CLUB_17, CLUB_18, CLUB_19, CLUB_20, CLUB_21, PVP = 99,
           RED_ALLSTAR = 101, BLUE_ALLSTAR)

// The stadiums: HomePark_01 to HomePark_10 are the home stadiums of the league clubs, ST_001 to ST_012 the game's own
// stadiums (ST_011 with bronze, silver and gold forms for the world ranking).
NAMED_ENUM(eStadium, None = 0, HomePark_01, HomePark_02, HomePark_03, HomePark_04, HomePark_05, HomePark_06,
           HomePark_07, HomePark_08, HomePark_09, HomePark_10, ST_001, ST_002, ST_003, ST_004, ST_005, ST_006, ST_007,
           ST_008, ST_009, ST_010, ST_011, ST_011_bronze, ST_011_silver, ST_011_gold, ST_012, End)

// The kinds of stadium colliders that a ball can hit.
NAMED_ENUM(eStadiumCollider, None = 0, HitZone, FoulZone, FoulPoleZone, HomeRunZone, Fence, People, Camera)

// The four umpires.
NAMED_ENUM(eJudge, Chief = 0, Base1, Base2, Base3)
