#pragma once

// How a runner stops, by eRunnerTypeToStop.

#include "Script/Match/Action/States/eStateToRunner.h"

struct RunnerStop {
    eStateToRunner state;  // what he enters
    int32_t frames;        // how long the stop takes
};
inline constexpr RunnerStop RunnerStops[] = {
    {eStateToRunner::Stand_Idle1, 0},                    // None
    {eStateToRunner::RunStop_Slow, 5},                   // Walk
    {eStateToRunner::RunStop_Slow, 30},                  // Slow
    {eStateToRunner::RunStop_Normal, 27},                // Normal
    {eStateToRunner::RunStop_SlidingFeet, 30},           // SlidingFeet
    {eStateToRunner::RunStop_SlidingHead, 30},           // SlidingHead
    {eStateToRunner::RunStop_SlidingHead_Tamberly, 45},  // SlidingHead_Tamberly
    {eStateToRunner::RunStop_1B, 10},                    // InToBase1
    {eStateToRunner::RunStop_Home, 10},                  // InToHomeOfNormal
    {eStateToRunner::RunStop_HomeOfHomrun, 15},          // InToHomeOfHomerun
    {eStateToRunner::RunStop_HomeOfTauntHomrun_End, 0},  // InToHomeOfHomerunTaunt
};

// What follows a stop. Two depend on the runner: a slow stop may end in Skill_Mirek_Ready, and Bertil's slide ends in
// Runner_Skill_Bertil_Sliding_Out for a runner who is out. Every other state is followed by Stand_Idle1.
struct RunnerStopEnd {
    eStateToRunner stop, next;
};
inline constexpr RunnerStopEnd RunnerStopEnds[] = {
    {eStateToRunner::RunStop_Normal, eStateToRunner::RunStop_Normal_End},
    {eStateToRunner::RunStop_Slow, eStateToRunner::RunStop_Slow_End},
    {eStateToRunner::RunStop_SlidingFeet, eStateToRunner::RunStop_SlidingFeet_Stand},
    {eStateToRunner::RunStop_SlidingHead, eStateToRunner::RunStop_SlidingHead_Stand},
    {eStateToRunner::RunStop_SlidingHead_Tamberly, eStateToRunner::RunStop_SlidingHead_Stand_Tamberly},
    {eStateToRunner::RunStop_HomeOfHomrun, eStateToRunner::RunStop_HomeOfHomrun_End},
    {eStateToRunner::RunStop_HomeOfTauntHomrun, eStateToRunner::RunStop_HomeOfTauntHomrun_End},
    {eStateToRunner::Runner_Skill_Bertil_Sliding, eStateToRunner::Runner_Skill_Bertil_Sliding_Stand},
};
