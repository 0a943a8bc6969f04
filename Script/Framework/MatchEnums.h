#pragma once

// What the parts of a match share: balls, throws, runs, banners, effects and sounds.

#include "engine/reflect/Reflect.h"

// The step tables of a match: who plays, and by which rules.
NAMED_ENUM(eGameStepType, Play = 0, PvP, SinglePvP, Tutorial, ExerciseMode, HitSimul, EventMode_FullCount,
           EventMode_FullCount_Single, PvPBetting, PvPBetting_Single)

// How a ball moves.
NAMED_ENUM(eBallState, None = 0, Pitch, Throw, HitToFly, ErrorCatch, PitchFly, Attach, DeadBall, Performance)

// Why a ball is held.
NAMED_ENUM(eAttachState, None = 0, Strike, Ball, Pitch, Defense)

// What a ball tells of its flight.
NAMED_ENUM(eBallEvent, PitchToStart = 0, PitchToEnd, PitchToPassAutoSwingPoint, HitFlyToStart, HitFlyToEnd,
           HitFlyToMaxHeight, Bound, BoundToDecision, BoundToGroundDouble, Collision, FrameToStartPitch,
           FrameToEndPitch, FrameToPitch, FrameToPitchFly)

// Where a fielder catches a ball, against its height.
NAMED_ENUM(eCatchBallHeight, Jump = 0, High, Middle, Low)

// Families of throw motions, each following some catch motions.
NAMED_ENUM(eThrowGroup, None = 0, ThrowA, ThrowB, ThrowC, ThrowD, ThrowE)

// Distance classes of throws.
NAMED_ENUM(eThrowDist, Longest = 0, Long, Normal, Short, Shortest, CatcherToThrow)

// The target seen from the fielder, as on a clock; 12 is straight ahead.
NAMED_ENUM(eThrowDirection, Dir3h = 0, Dir6h, Dir9h, Dir12h)

// The purpose of a throw.
NAMED_ENUM(eThrowAim, None = 0, Overrun, Force, Tag, Relay, Check, Control)

// What a waiting fielder waits for.
NAMED_ENUM(eDefenderAimToWait, None = 0, CatcherStand, NotAnimaiton, Stand, Defend, Stretch, CatchToHitBall,
           CatchToThrowBall, CatchedBall, CatchedBall_NotHoldThrow, PvPCatchedBall, RelayStand, TagTouch,
           PlayerChange_Stretch, AfterError)

// The gait of a fielder.
NAMED_ENUM(eDefenderTypeToRun, None = 0, SlowWalk, Walk, BackWalk, FrontWalk, SideWalk_L, SideWalk_R, LookbackWalk_L,
           LookbackWalk_R, Slow, Normal, SlowThrow)

// Why a fielder runs.
NAMED_ENUM(eDefenderAimToRun, None = 0, MovePos, Positioning, TrackingBall, CoverToBase, CatchToThrowBall, TagRun,
           Relay, BackUpToBase, BackUpToDefender, SlowDown, SlowTuzlama, PitcherBackUp)

// What a fielder does with or without the ball.
NAMED_ENUM(eDefenderActionState, IdleToWithOutBall = 0, IdleToWithBall, RunCatching, StandCatching, Running)

// Why a runner runs.
NAMED_ENUM(eRunnerAimToRun, None = 0, AdvanceToNormal, AdvanceTo2OutNormal, AdvanceToSafe, AdvanceToTagUp,
           AdvanceToFuzz, AdvanceToSteal, TurnToNormal, TurnToComback, ActionToDougout, ActionToFoul, RunToStealHitplay,
           LeadWalk, Stop)

// The gait of a runner.
NAMED_ENUM(eRunnerTypeToRun, None = 0, Walk, Slow, Normal, Fast, Taunt)

// How a runner comes to a stop.
NAMED_ENUM(eRunnerTypeToStop, None = 0, Walk, Slow, Normal, SlidingFeet, SlidingHead, SlidingHead_Tamberly, InToBase1,
           InToHomeOfNormal, InToHomeOfHomerun, InToHomeOfHomerunTaunt)

// Which runners a decision of the coach is for.
NAMED_ENUM(eRunnerTypeToAI, Advance2Out = 0, Advance, AddAdvance, Turn, FlyTurn, All)

// The banners that announce calls and results.
NAMED_ENUM(eDecisionUnit, None = 0, Ball, BaseOnBall, DeadBall, Notout, Strike, StrikeOut, Hits, Error, Bound,
           GroundRuleDouble, Foul, Homerun, GrandSlam, InfieldFly, HitTimming, Out, Safe, Score, ScoreForSimul, FlyDist,
           ChangePlayer)

// The view of the batter, an option.
NAMED_ENUM(eHitterViewType, Down = 0, Up)

// The view of the pitcher, an option.
NAMED_ENUM(ePitcherViewType, FromPitcher = 0, FromPitcher_Inverse, FromHitter)

// The buttons of the batter's panel.
NAMED_ENUM(eHitterCtrlButton, Auto = 0, Bunt, Power, Swing, Ready)

// States of those buttons.
NAMED_ENUM(eHitterCtrlState, None = 0, Normal, Select, HalfSelect, Disable)

// Where the bat passes the ball.
NAMED_ENUM(eBatDirection, None = 0, Top, Bottom, Left, Right, Top_Left, Top_Right, Bottom_Left, Bottom_Right)

// The channels of the sound manager.
NAMED_ENUM(eSoundType, None = 0, SoundEffect, SoundMainBGM, SoundSubBGM, SoundReferee, SoundCheer, SoundSpectator,
           SoundCommentary, SoundAmbient, SoundUI, Max)

// How an effect was started, so that a replay can start it again.
NAMED_ENUM(eEffectPlayType, None = 0, CommonTrans, CommonTransDummy, CommonObject, CommonObjectDelay)

// How an effect was stopped.
NAMED_ENUM(eEffectStopType, None = 0, Type, Name, NameOfLoop, Common, Ref, Ani)

// How a sound was started.
NAMED_ENUM(eEffectSoundPlayType, OneShotOfObject = 0, OneShotOfPos, Loop)

// How a sound was stopped.
NAMED_ENUM(eEffectSoundStopType, LoopStop = 0)
