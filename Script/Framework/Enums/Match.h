#pragma once

// Modes, innings and steps of a match.

#include "engine/reflect/Reflect.h"

// The post-season stage of a match, held by the match's play data.
NAMED_ENUM(ePostSeson, None = 0, KoreaSeries, PlayOff, SemiPlayOff, WildCard)

// The length of a match.
NAMED_ENUM(eInningMode, Inning_1 = 0, Inning_2, Inning_3, Inning_4, Inning_5, Inning_6, Inning_7, Inning_8, Inning_9,
           Simulation_9, Inning_Quick)

// The half of an inning.
NAMED_ENUM(eInning, None = 0, Top, Bottom)

// The steps of a match's step machine.
NAMED_ENUM(eGameStep, None = 0, InitUI, CheckSnapShot, StartGame, StartSituation, StartGameClubInfo,
           StartGameLineUpToHome, StartGameLineUpToAway, CheckChangeMode, PvPCheckChangeMode, ChangeTurns,
           StartGameEnterPitcher, StartGameEnterHitter, EnterPitcher, EnterHitter, EnterReady, InPlayReady,
           SelectBallType, SelectBallSpeed, ShiftPlay, StartPitch, Pitching, CatcherCatch, DecisionStrike, DecisionBall,
           FourBallPlay, IntentionFourBall, ThrowPitchBall, StrikeOut, StrikeChange, StealPlay, CheckPlay, ErrorPlay,
           DeadBallPlay, HitsPlay, HomeRunNormal, HomeRunNodoubt1, HomeRunNodoubt2, HomeRunNodoubt3, HomeRunAction,
           FoulPlay, GroundRuleDoublePlay, ChangePitcher, ChangeHitter, ChangeRunner, ChangeWait, ChangePlayer,
           ChangeEvent, RePlay, InPlayEnd, EndInning, ChangeInning, EndGame, EndGameScore, EndGameReward, Simulation,
           SimulAllPlay, SimulAllSkip, SimulHighlight, CancleIntrude, TimeOutWait)

// The result of a match for one side.
NAMED_ENUM(eOutcome, Lose = 0, Win, Draw)

// The ways of running a simulated match: play everything, skip everything, or show the highlights.
NAMED_ENUM(eSimulationMode, AllPlay = 0, AllSkip, Highlight)

// Which side of the play an effect belongs to, carried by the effect-play events of the effect manager.
NAMED_ENUM(ePlayType, None = 0, All, Hitter, Pitcher, Simulation, Max)

// Kinds of intrusion into a simulated play, held by the match state.
NAMED_ENUM(eIntrude, none = 0, ActorIntrude, BtnIntrude, Chance)

// The bonus chosen for the home-run challenge, held by the match state and shown by the challenge decision panel.
NAMED_ENUM(eChallengeHitBonus, None = 0, FlyScoreX2, PowerUP, ContactUP)
