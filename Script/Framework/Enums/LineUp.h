#pragma once

// Line-up slots, positions, bases and outs.

#include "engine/reflect/Reflect.h"

// The line-up slot of a player: slot 1 is the starting pitcher, slots 2 to 4 the bullpen pitchers and slots 5 to 13
// the nine starting hitters in batting order.
NAMED_ENUM(eEnterOrder, NONE = 0, STARTTING_PITCHER_1, BULLPEN_PITCHER_1, BULLPEN_PITCHER_2, BULLPEN_PITCHER_3,
           STARTTING_HITTER_1, STARTTING_HITTER_2, STARTTING_HITTER_3, STARTTING_HITTER_4, STARTTING_HITTER_5,
           STARTTING_HITTER_6, STARTTING_HITTER_7, STARTTING_HITTER_8, STARTTING_HITTER_9)

// The batting order written as line-up slots (the eEnterOrder values of the starting hitters).
NAMED_ENUM(eHitters, None = 0, Hitter_1 = 5, Hitter_2, Hitter_3, Hitter_4, Hitter_5, Hitter_6, Hitter_7, Hitter_8,
           Hitter_9)

// The batting order 1 to 9.
NAMED_ENUM(eOrderHitters, None = 0, Hitter_1, Hitter_2, Hitter_3, Hitter_4, Hitter_5, Hitter_6, Hitter_7, Hitter_8,
           Hitter_9)

// The line-up slots of the three bullpen pitchers (the eEnterOrder values 2 to 4).
NAMED_ENUM(eBullpenPitchers, Pitcher_1 = 2, Pitcher_2, Pitcher_3)

// The position group of a player card.
NAMED_ENUM(eGroupPosition, None = 0, Pitcher, Catcher, OutFielder, InFielder)

// The fielding positions.
NAMED_ENUM(eDefensePosition, NONE = 0, PITCHER, CATCHER, BASE1, BASE2, BASE3, SHORTSTOP, FIELDER_LEFT, FIELDER_CENTER,
           FIELDER_RIGHT, DESIGNATED_HITTER)

// The bases as targets of running, throwing and covering.
NAMED_ENUM(eBASE, BASE_NONE = 0, BASE_RELAY, BASE_HOME, BASE_1, BASE_2, BASE_3)

// Bit set of occupied bases: Base_1 1, Base_2 2, Base_3 4 and their unions.
NAMED_ENUM(eSafeBase, None = 0, Base_1 = 1, Base_2 = 2, Base_1_2 = 3, Base_3 = 4, Base_1_3 = 5, Base_2_3 = 6,
           Base_All = 7)

// Runner situations.
NAMED_ENUM(eRunnerState, Base_1 = 0, Base_2, Base_1_2, Base_1_3, None)

// The kinds of outs, passed when the umpire puts a runner out and when the out sound is chosen.
NAMED_ENUM(eOutType, None = 0, StrikeOut, FlyOut, ForceOut, TagOut)

// Ordinal numbers, used to number the backing-up fielders of a base.
NAMED_ENUM(eOrders, None = 0, First, Second, Third, Fourth, Fifth, Sixth, Seventh, Eighthly, Ninth, Tenth, Eleventh,
           Twelfthly, Thirteenth, Fourteenth, Fifteen, Sixteen, Seventeen, Eighteenth, Nineteen, Twentieth)

// Home or away side of a team, which chooses uniform textures and colours.
NAMED_ENUM(eHomeGround, None = 0, Home, Away)
