#pragma once

// What is written to and read from the players' records.

#include "engine/reflect/Reflect.h"

// The batting events written to a player's statistics and sent to the server in PvP.
NAMED_ENUM(eWriteRecordToBatter, None = 0, NoInningChange_appearances, PlayCount, PlateAppearances, Hits, DoubleHits,
           TripleHits, HomerunHits, BasesOnBalls, StrikeOut, Ball3StrikeOut, StealBases, Steal2Base, Steal3Base,
           SacrificeFly, SacrificeBunt, RunsScored, AtBats, DeadBalls, DefenseError, AvoidDefenseError, DoublePlay,
           DoublePlayHit, FlyOut, BoundOut, FlyOutCatch, OutAssist, DoubleOutPlay, TripleOutPlay, FielderisChoice, Out,
           StealOut, CheckOut, NiceCatchOut, Foul, LongHit)

// The pitching events written to a player's statistics and sent to the server in PvP.
NAMED_ENUM(eWriteRecordToPitcher, None = 0, PlayCount, OutCount, Hits, HomerunHits, BasesOnBalls, StrikeOut,
           DoubleOutPlay, EarnedRuns, LosePoint, BattersFaces, Wins, Saves, Holds, Loses, Deadballs, Pitching1Count,
           Pitching2Count, Pitching3Count, Pitching4Count, Pitching5Count, Pitching6Count, CheckOut, ErrorPitching,
           DefenseError, DefensePitcherError)

// The batting statistics read back for the batter introduction and the player record answer.
NAMED_ENUM(eReadRecordToBatter, PlayCount = 0, Steal, Hits, BattingAverage, PlateAppearances, HomerunHits, Atbats,
           Atbat, BasesOnBalls, StrikeOut, DoubleHits, TripleHits, OnBase, SluggingAverage, OPS)

// The pitching statistics read back for the pitcher introduction and the player record answer.
NAMED_ENUM(eReadRecordToPitcher, PlayCount = 0, ERA, WinRates, Wins, Loses, Inning, StrikeOut, BasesOnBalls, EarnedRuns,
           LosePoint, Saves, Holds, HitsRatio, Hits, HomerunHits, WHIP)
