#pragma once

// Numbered commands that the steps of a match send to the actors' controllers.

#include "engine/reflect/Reflect.h"

// To the batter.
NAMED_ENUM(eCtrlToHitter, EnterToAttacker = 0, RecordToNowHitter, EnterToNewHitter, EnterToTutorialNewHitter,
           ChallengeModeEnterToHitter, BeforeInitBattingValue, InitBattingValue, ReadyHitter, IdleHitter, PitchingStart,
           HitTiming, CheckFakeBunt, CheckBuntAI, BuntCancle, ReadyBatting, NoSwing, EndBatting, DeadBall, SideHitArea,
           MoveToDogout, StrikeOut, FourBall, ChangeHitter, CheckAIToChangeHitter, FaceExpresToSmile, EnableHUD,
           DisableHUD, ShowBallMark, DisableBat, ResetBatUIPosition)

// To the pitcher.
NAMED_ENUM(eCtrlToPitcher, None = 0, EnterToNewHitter, Stretch, ReadyToPosition, ReadyToPitch, SelectBallType,
           StartPitchPoint, SelectBallGauge, StartPitch, ReleasePitch, Stand, CombackToMound, DeadBallPlay,
           StartCheckBase, EndCheckBase, StopCheckBase, SpecificCheckToBase, CheckToBase, CheckOnePlayer,
           CheckPlayOnePlayer, SignNo, SignYes, LookCheck, StealOnePlayer, StrikeOut, StrikeOutChange, Homerun,
           RecordToPitcher, ChangePitcher, CheckAIToChangePitcher, SimulToInitPitchInfo, FaceExpresToNormal,
           FaceExpresToSurpris, ToggleOn, ToggleOff, EnableHUD, DisableHUD, MoveToDugout, IntentionFourBall,
           SkillInfoReset, ActivePitcherSkill)

// To the catcher.
NAMED_ENUM(eCtrlToCatcher, ToggleCameraViewMode = 0, ToggleOn, ToggleOff, EnterToNewHitter, Sign, ReadyToCatch,
           EndReadyToCatch, CatchPitchBallIdle, StartCatch, StrikeOut, StrikeOutChange, CatchPitchBall,
           ThrowToPitchingBall, DefenseIdle, SadCatchPitchBall, IntentionFourBallReady, IntentionFourBallCatch,
           PlayerChangeIdle)

// To the runners.
NAMED_ENUM(eCtrlToRunner, RegeditRunnerToHitter = 0, HitsToRunning, HomeRunToSlowRunning, FoulToHitterRunning,
           FoulToRunnerRunning, RecordToHomerun, HomerunToRunning, LeadStep, CombackBaseToWalk, CombackBaseToNormal,
           SetLeadInfo, PushingToCancelSteal, PushingToAcceptSteal, PushingToHitter, SkipToDestBase, SkipToSafeBaseLead,
           SkipToSafeBase, SkipToMainSafeBase, SkipToHomerun, SimulAllSkipToHomerun, ErrorPlay, CheckPlay,
           StartAutoRunning, StopAutoRunning, MoveToDogout, RecordToMainSafeBase, GroundRuleDouble, ChangeRunner,
           ChangeRunners, ChangeStretch, CheckAIToChangeRunner, CancelStealBase, CancelStealRecoard, StartCheckSteal,
           EndCheckSteal, CheckStealAI, StealPlay, Advance2OutFull, HomerunAction1, HomerunAction2, HomerunAction3,
           HomerunAction4, ClearRunner, ClearFlowAction, ToggleOn, ToggleOff, EnableHUD, DisableHUD, EndPlaying,
           DeadBall)

// To the fielders.
NAMED_ENUM(eCtrlToDefender, RecordToPlayCount = 0, EnterBasicPosition, ReadyPositioning, BasicPositioning,
           CheckPositioning, ReadyDefenderMove, ShiftPlay, ShiftPlayImmediate, SkipToStandReadyPositioning,
           SkipToDefenseReadyPositioning, SkipToBasicPositioning, StartHitsDefense, StartPitchToStealDefense,
           StartStealDefense, StartCheckDefense, StartErrorDefense, StopDefense, StopDefenseToNoIdle, MoveToDugout,
           DelEventToEnter, ToggleOn, ToggleOff, EnableHUD, DisableHUD, Stretch, CalcCatchInfo, PvPAIJudgeDecision,
           ChangeDefender, Change_Stretch)

// To the umpires.
NAMED_ENUM(eCtrlToJudge, EnterPlayer = 0, IdleToBasicPos, IdleToReady, IdleToAround, IdleToStand, BaseOut, BaseSafe,
           Strike, StrikeOut, Error, DeadBall, ToggleCameraViewMode, ToggleOn, ToggleOff, MoveAIOn, MoveAIOff,
           RunToDugout)

// Whose controller takes a command.
constexpr eActorType RoleOf(eCtrlToPitcher) { return eActorType::Pitcher; }
constexpr eActorType RoleOf(eCtrlToHitter) { return eActorType::Hitter; }
constexpr eActorType RoleOf(eCtrlToCatcher) { return eActorType::Catcher; }
constexpr eActorType RoleOf(eCtrlToRunner) { return eActorType::Runner; }
constexpr eActorType RoleOf(eCtrlToDefender) { return eActorType::Defender; }
