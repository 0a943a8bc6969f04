/*
 * Builds at compile time a table from fielder state to catch frame. The rows name runs of
 * neighbouring states that share one frame, and FramesByState spreads them into an entry per
 * state. Since a row covers whatever the enum places between its two ends, the order of
 * eStateToDefender is part of the data.
 */
#pragma once

// The frame of each catch at which the fielder takes the ball; 0 for states that are no catch.

#include "Script/Match/Action/States/StateFrames.h"

inline constexpr StateFrames CatchFrames = [] {
    using enum eStateToDefender;
    // Both ends belong to the run, and a lone state is written as both: StandingCatch_High to
    // StandingCatch_Mid gives 5, StandingCatch_Low to itself gives 8. A state inserted into the
    // enum inside a run takes that run's frame without any change here.
    constexpr FrameRow rows[] = {
        {StandingCatch_High, StandingCatch_Mid, 5},
        {StandingCatch_Low, StandingCatch_Low, 8},
        {StandingDelayCatch_Low, StandingDelayCatch_Low, 10},
        {Standing_L_BaseCatch_High_Long, Standing_R_BaseCatch_Low_Short, 12},
        {SlidingCatch_Front, SlidingCatch_Front, 10},
        {DiveCatch_Forehand, DiveCatch_Forehand, 12},
        {DiveCatch_Backhand, DiveCatch_Backhand, 12},
        {DiveShortCatch_Forehand, DiveShortCatch_BackHand, 12},
        {KneeSlidingCatch_Backhand_Low, KneeSlidingCatch_Forehand_Low, 12},
        {JumpCatch_Front, JumpHighCatch_Front, 15},
        {JumpCatch_Forehand, JumpCatch_Backhand, 11},
        {JumpHighCatch_Forehand, JumpHighCatch_Backhand, 10},
        {Fence_L_JumpCatch_Backhand, Fence_L_JumpCatch_Backhand, 33},
        {Fence_R_JumpCatch_Backhand, Fence_R_JumpCatch_Backhand, 33},
        {ForceOut_1B_High, ForceOut_1B_High, 9},
        {ForceOut_1B_Mid, ForceOut_1B_Low, 15},
        {RunningCatch_Lookback_High, RunningCatch_Lookback_High, 7},
        {Dive_Roll_FrontHand, Dive_Roll_Low_Backhand, 15},
        {Super_Diving_Catch_Backhand, Super_Diving_CatchOut_Fronthand, 12},
        {Dash_Catch_Backhand_High, Dash_Catch_Forehand_Low, 7},
        {Dash_CatchOut_Backhand_High, Dash_CatchOut_Forehand_Low, 7},
        {Ins_RunnigCatch_Front_High, Ins_RunnigCatch_L_LookBackhand_Low, 5},
        {LineDrive_Low, LineDrive_High, 5},
        {FielderR_Skill_Kip_Forehand_High_Catch, FielderR_Skill_Kip_Backhand_High_Catch, 5},
        {FielderR_Skill_Kip_Backhand_Mid_Catch, FielderR_Skill_Kip_Forehand_Mid_Catch, 5},
        {FielderR_Skill_Kip_Backhand_Low_Catch, FielderR_Skill_Kip_Forehand_Low_Catch, 5},
        {FielderR_Skill_Zef_JumpCatch_Backhand, FielderR_Skill_Zef_JumpCatch_Front, 6},
    };
    return FramesByState(rows);
}();
