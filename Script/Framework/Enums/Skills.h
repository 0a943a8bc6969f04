#pragma once

// Skills of the player cards and their effects.

#include "engine/reflect/Reflect.h"

// The moment at which a skill's effect is shown (column of the effect table).
NAMED_ENUM(eEffectActive, None = 0, Activate, Activate_Fast, Activate_Run, Activate_HitterStart, Activate_Throw,
           Activate_FastBallCatch, Activate_ErrorMinus, Hit, Always, Throw, Activate_Defend, Activate_DefendRun,
           Activate_DefendHit, Activate_Bunt, Activate_Ball, EnterPitcher, EnterHitter)

// The conditions and effects of the special skills: the condition column of the skill table, tested by the player
// model and the actions.
NAMED_ENUM(eSkillCondition, None = 0, RightPitcher, LeftPitcher, UnderPitcher, SidearmPitcher, MyGetBase2or3,
           OnBase2or3, DefenderOnBase2or3, OnBaseAll, PitchFirst, Strike2, Strike0, DefenderStrike0, Hit, Inning9,
           AttackInning9, DefendErrorMinus, ThrowErrorMinus, HitFastball, HitBreakingball, HitInsideball,
           HitOutsideball, HitLowball, HitHighball, Insideball, Outsideball, Lowball, Highball, LoseScore, WinScore,
           LoseScore3over, GetBase2or3, MyHomerun, NonRunner, DefenderNonRunner, Hitter1, Hitter4, PitchingCount6,
           Stealing, ThrowLength, ThrowGauge, SlidingLength, PenceDefend, HandThrow, ReversHand, GloveToss, JumpCatch,
           BuntScale, LeadLength, DefendError, ThrowError, MentalBuff, ErrorPlus, MentalRevise, OppentError,
           FastStanding, SameBall, BuntRunSpeed, CrouchThrow, FoulRunSpeed, LeftHitter, RightHitter, PowerHitter,
           OnBase3, PitchFirstFourseam, Ball0, Out0, Out2, WinScore3over, InCourse, OutCourse, LowCourse, HighCourse,
           Fourseam, Twoseam, Slider, Curve, Changeup, Fork, Sinker, K, K2, K3, Doubleplay, Homerun, Error,
           VelocityByHit, ChangeInning, RecoverByK, TeamDefendUp, ChangePitcher, PickoffThrow, MiddleFastball,
           SpinUpByScore, DefendUpByScore, NoPointDefendBuff, MentalNormal, RunnerBuff, SpecialFourseam, SpecialTwoseam,
           SpecialSlider, SpecialCurve, SpecialChangup, SpecialFork, SpecialSinker, AccuracyThrow, PerpectThrow,
           TeamThrowUp, PitchPercent, VelocityByHitAndScore, Strike2Control, RunSpeedByChasingBall, ErrorByLineDrive,
           ThrowAccuracy, PitchingEye, BoundByBunt, FullCount, HighJumpCatch, StealingPerfect, OnBase2, OnFaul,
           DiveRoll, RunningToHome, Strike2ControlArea, PitchingPrediction, BattingTalent, NoError, Ball0_Pitcher,
           PitcherControlUp, RunningTo1B, SuperCatch, GradeKiller, IncreasedPower, UniqueThrowMotion, ContactBuff,
           ReduceAdventage, KeepHittingConPowUp, RunnerAddSliderUp, RunningAcceleration, StrikeOutBuff, HeadFirst,
           DashCatch, PitchSuggest, CurveShot, FoulSpinUp, ThrowSpeed, AutoCheck, HomerunCelemony, FastballBuff,
           TagupSpeed, VelocityUpControlDown, ControlUpByPitchCount, FastballSpeedDown, BattingGuide, DefenseAniFast,
           RhythmHitting, AngleReduction, PushHitBuff, LookingBuff, FlyoutThrowUp, GunSlinger, GoldUp, SittingOn,
           StrikeStrikeoutBallFaul, RandomConPowSpd, OutfielderSpeedUp, KeepStrikeZone, ControlUpBallPowerDown,
           DefenseSlow, PitcherSpinUp, AcrobaticCatch, TieStatThrowRunspeedUp, IncreaseBallspeedAfterBreakingball,
           LeftCurveShot, SS2BStatUp, AllRunSpeedUp, StealUpAfterHit, FastballToSlow, UpgradeKnuckle, ReleaseSwing,
           JumpCatchThrow, PositionBuff, FielderShift, DirectionDistanceUp, ControlGauge, JustTimingBuff,
           PitchPrediction, GuessHitting, OneTimeSwing)

// Bit set over a named character's last three pitches: three bits for each of the three pitches (suffixes 01, 02,
// 03), one bit per pitch type (knuckle, curve, two-seam).
NAMED_ENUM(eOskarSkillRecordLastThree, None = 0, Knuckle01 = 1, Curve01 = 2, TwoSeam01 = 4, BallType01All = 7,
           Knuckle02 = 8, Curve02 = 16, Vel30 = 19, TwoSeam02 = 32, Spin30 = 37, BallType02All = 56, Knuckle03 = 64,
           KnuckleSpeedMinus10 = 73, DistMinus5 = 84, Move30 = 98, Curve03 = 128, TwoSeam03 = 256, BallType03All = 448)

// The rotating frame of a skill icon.
NAMED_ENUM(eIconEffect, FX_UI_icon_rotate_contact = 0, FX_UI_icon_rotate_movement, FX_UI_icon_rotate_power,
           FX_UI_icon_rotate_special, FX_UI_icon_rotate_speed)
