#pragma once

// What kind of state a fielder is in.

#include "Script/Match/Action/States/StateSet.h"
#include "Script/Match/Action/States/eStateToDefender.h"

// clang-format off

namespace DefenderSets {
using enum eStateToDefender;

// Motions that a runner counts as immediate.
inline constexpr StateSet StateToImmediatelyMotion{Idle_StandOfWithBall, Idle_Stand1, Idle_Stand2,
    {Idle_StandToDefence, Idle_DefenceToStand}, {StandingCatch_High, StandingDelayCatch_Low},
    {SlidingCatch_Front, JumpHighCatch_Backhand}, {ForceOut_1B_High, Throw_HoldType5},
    {FielderR_Skill_Kip_Forehand_High_Catch, FielderR_Skill_Kip_Low_Throw}, FielderR_Skill_Zef_JumpCatch_Down,
    FielderR_Skill_Zef_JumpCatch_Down_Stand};
inline constexpr StateSet StateToRun{{Run_Normal, Defender_SideWalk_R}, Dash_Catch_Ready};
inline constexpr StateSet StateToIdle{Idle_StandOfWithBall, Idle_Stand1, Idle_Stand2,
    {Idle_StandToDefence, Idle_DefenceToStand}, {Idle_RelayWait, Idle_PlayerChangeIdle_End},
    FielderR_Skill_Zef_JumpCatch_Down_Stand};
inline constexpr StateSet StateToLowCatch{StandingCatch_Low, StandingDelayCatch_Low, Ins_RunnigCatch_Front_Low,
    Ins_RunnigCatch_Forehand_Low, {Ins_RunnigCatch_Backhand_Low, Ins_RunnigHandCatch_Low_L},
    Ins_RunnigCatch_R_LookBackhand_Low, Ins_RunnigCatch_L_LookBackhand_Low, Ins_RunnigHold_Front_Low,
    Ins_RunnigHold_Forehand_Low, Ins_RunnigHold_Backhand_Low};
// The walks after a caught fly ball.
inline constexpr StateSet StateToFlyOutWalkCatch{{Run_FrontWalk, Run_SideWalk_R}};
inline constexpr StateSet StateToStandCatch{{StandingCatch_High, StandingDelayCatch_Low}};
inline constexpr StateSet StateToSlidingCatch{SlidingCatch_Front, SlidingCatch_FrontStand, DiveShortCatch_Forehand,
    DiveShortCatch_BackHand};
inline constexpr StateSet StateToJumpCatch{{JumpCatch_Front, JumpHighCatch_Backhand},
    {FielderR_Skill_Zef_JumpCatch_Backhand, FielderR_Skill_Zef_JumpCatch_Front}};
inline constexpr StateSet StateToDiveCatch{{DiveCatch_Forehand, DiveCatch_BackhandStandFast},
    {Dive_Roll_FrontHand, KneeSlidingCatch_Forehand_Low}, FielderR_Skill_Kip_Forehand_High_Catch,
    FielderR_Skill_Kip_Backhand_High_Catch, FielderR_Skill_Kip_Backhand_Mid_Catch,
    FielderR_Skill_Kip_Forehand_Mid_Catch, FielderR_Skill_Kip_Backhand_Low_Catch,
    FielderR_Skill_Kip_Forehand_Low_Catch};
// What follows a running catch, with the ball or without it.
inline constexpr StateSet StateToRunHold{{Ins_RunnigHold_Front_High, Ins_RunnigHold_Backhand_Low}};
// Catches by the group of throws that follows them: standing, then after a running catch in front, on the glove
// side and on the backhand, then with the bare hand.
inline constexpr StateSet CatchBeforeThrowA{Idle_StandOfWithBall, {StandingCatch_High, StandingDelayCatch_Low},
    {SlidingCatch_Front, JumpHighCatch_Backhand}, {ForceOut_1B_High, KneeSlidingCatch_Forehand_Low},
    {Ins_RunnigCatch_R_LookBackhand_High, Throw_HoldType5}, FielderR_Skill_Kip_Forehand_High_Catch,
    FielderR_Skill_Kip_Backhand_High_Catch, FielderR_Skill_Kip_Backhand_Mid_Catch,
    FielderR_Skill_Kip_Forehand_Mid_Catch, FielderR_Skill_Kip_Backhand_Low_Catch,
    FielderR_Skill_Kip_Forehand_Low_Catch,
    {FielderR_Skill_Zef_JumpCatch_Backhand, FielderR_Skill_Zef_JumpCatch_Front}};
inline constexpr StateSet CatchBeforeThrowB{{Ins_RunnigCatch_Front_High, Ins_RunnigCatch_Front_Low}};
inline constexpr StateSet CatchBeforeThrowC{{Ins_RunnigCatch_Forehand_High, Ins_RunnigCatch_Forehand_Low}};
inline constexpr StateSet CatchBeforeThrowD{{Ins_RunnigCatch_Backhand_High, Ins_RunnigCatch_Backhand_Low}};
inline constexpr StateSet CatchBeforeThrowE{Ins_RunnigHandCatch_Low_R, Ins_RunnigHandCatch_Low_L};
// Throws that start with a cross-fade, throws with the bare hand, throws of special motions.
inline constexpr StateSet ThrowGroupA{{Throw_Longest, Throw_Shortest}, {Throw_Running_Slow, Throw_Fast_TwoRunner_3},
    FielderR_Skill_Teo_Throw};
inline constexpr StateSet ThrowGroupE{Ins_RunnigHandThrow_Low_R, Ins_RunnigHandThrow_Low_L};
inline constexpr StateSet SkillThrow{{Dash_Catch_Throw_Backhand_High, Dash_Catch_Throw_Forehand_Low_Back},
    FielderR_Skill_Kip_High_Throw, FielderR_Skill_Kip_Mid_Throw, FielderR_Skill_Kip_Low_Throw,
    FielderR_Skill_Zef_JumpCatch_Throw};
}  // namespace DefenderSets
