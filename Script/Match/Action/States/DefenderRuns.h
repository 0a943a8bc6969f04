#pragma once

// The state and the fade in seconds with which a fielder runs, by eDefenderTypeToRun.

#include "Script/Match/Action/States/eStateToDefender.h"

struct DefenderRun {
    eStateToDefender state;
    float fade;
};
inline constexpr DefenderRun DefenderRuns[] = {
    {eStateToDefender::Run_Normal, 0},          // None
    {eStateToDefender::Run_Walk, 0},            // SlowWalk
    {eStateToDefender::Run_Walk, 0},            // Walk
    {eStateToDefender::Run_BackWalk, 0.2f},     // BackWalk
    {eStateToDefender::Run_FrontWalk, 0.2f},    // FrontWalk
    {eStateToDefender::Run_SideWalk_L, 0},      // SideWalk_L
    {eStateToDefender::Run_SideWalk_R, 0},      // SideWalk_R
    {eStateToDefender::Walk_Lookback_L, 0.2f},  // LookbackWalk_L
    {eStateToDefender::Walk_Lookback_R, 0.2f},  // LookbackWalk_R
    {eStateToDefender::Run_Slow, 0},            // Slow
    {eStateToDefender::Run_Normal, 0},          // Normal
    {eStateToDefender::Run_Normal, 0},          // SlowThrow
};
