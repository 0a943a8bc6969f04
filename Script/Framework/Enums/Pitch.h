#pragma once

// Pitches, batting, timing and directions.

#include "engine/reflect/Reflect.h"

// The pitch types, including the special pitches of named characters (members 8 to 12, 14, 15, 17, 19, 20 and 23).
NAMED_ENUM(ePitchType, None = 0, FourSeam, TwoSeam, ChangeUp, Slider, Curve, Fork, Sinker, Holt_TwoSeam, Lisette_Slider,
           Coby_Curve, Cosmo_Curve, Sable_Slider, Cutter, Yolen_FourSeam, Balthus_TwoSeam, Splitter, Ruvik_Sweeper,
           CircleChangeUp, Fitz_Curve, Veda_Sinker, Knuckle, Screw, Eamon_Sweeper, VerticalSlider, SlowCurve, Slurve,
           SinkingFast)

// The ordinary pitch types without the characters' special pitches.
NAMED_ENUM(ePitchType_Usually, None = 0, FourSeam, TwoSeam, ChangeUp, Slider, Curve, Fork, Sinker, Screw,
           CircleChangeUp, VerticalSlider, Cutter, SlowCurve, Slurve, Splitter, SinkingFast, Knuckle)

// The unlock condition of the fifth pitch slot of a player card.
NAMED_ENUM(eOpenConditionPitchType, None = 0, Player)

// The pitcher's set position, part of the key of the pitcher start positions.
NAMED_ENUM(eCheckPitchForm, SetUp = 0, Wide)

// The pitching arm slot of a player card.
NAMED_ENUM(ePitchForm, Over = 0, Sidearm, Under)

// The judgement of a batted ball.
NAMED_ENUM(eDecisionToHit, None = 0, Hits, Foul, HomeRun, NodoubtHomeRun)

// The umpire's call on a pitch.
NAMED_ENUM(eDecisionToPitchBall, None = 0, Strike, Ball, Error, CatchErrorBall)

// The power modifier of a pitch, sent to the peer with the pitch.
NAMED_ENUM(eBallPower, None = 0, PowerBall, Ball_AngleReduction, Ball_ControlUpBallPowerDown, KnuckleBallUpGraded)

// Batting-timing grades from early (negative) to late (positive).
NAMED_ENUM(eHitTiming, HighFast = -90, MidFast = -60, LowFast = -30, None = 0, LowSlow = 30, MidSlow = 60,
           HighSlow = 90)

// Ball-and-strike count situations.
NAMED_ENUM(ePitchTiming, First = 0, TwoBallHigh, OneBallHigh, OnlyTwoStrike, TwoBallTwoStrike, FullCount, Except)

// Left/right directions and the batting and throwing hand.
NAMED_ENUM(eDirection, None = 0, Left, Right, Left_Long, Right_Long, Left_Normal, Right_Normal, Left_Short, Right_Short)

// The result of comparing a stat with another on the in-match player-stat panel: Top higher, Bottom lower, None equal
// (no result when either stat is -1).
NAMED_ENUM(eDirectionToCol, None = 0, Top, Bottom)

// The running direction along the bases (forward to the next base or back).
NAMED_ENUM(eDirectionToDepth, None = 0, Front, Back)

// The slide direction of a runner, turned into a name by the rules hub for the player model.
NAMED_ENUM(eDirectionToSliding, None = 0, Front, Back, Double)

// The 3D direction of a fielder's catch or of a failed hit.
NAMED_ENUM(eDirection3D, None = 0, Front, LookBack, ForeHand, BackHand, Up, Down)

// The batting side of a player card.
NAMED_ENUM(eDirectionBatting, Left = 0, Right, Switch)

// The nine cells of a three-by-three grid in reading order (1 top left to 9 bottom right), used for the swing
// direction of a batter.
NAMED_ENUM(eDirectionNine, None = 0, Top_Left, Top_Center, Top_Right, Middle_Left, Middle_Center, Middle_Right,
           Bottom_Left, Bottom_Center, Bottom_Right)
