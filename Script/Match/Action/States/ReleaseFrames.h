#pragma once

// The frame of each throw at which the ball leaves the hand of a right-handed fielder; 0 for states that are no throw.
// A left-handed one throws to three o'clock on the frame of nine o'clock, and the other way round.

#include "Script/Match/Action/States/StateFrames.h"

inline constexpr StateFrames ReleaseFrames = [] {
    using enum eStateToDefender;
    constexpr FrameRow rows[] = {
        {Dash_Catch_Throw_Backhand_High, Dash_Catch_Throw_Backhand_Mid, 27},
        {Dash_Catch_Throw_Backhand_Low, Dash_Catch_Throw_Backhand_Low, 28},
        {Dash_Catch_Throw_Backhand_High_Back, Dash_Catch_Throw_Backhand_Mid_Back, 29},
        {Dash_Catch_Throw_Backhand_Low_Back, Dash_Catch_Throw_Backhand_Low_Back, 31},
        {Dash_Catch_Throw_Forehand_High, Dash_Catch_Throw_Forehand_Mid, 37},
        {Dash_Catch_Throw_Forehand_Low, Dash_Catch_Throw_Forehand_Low, 45},
        {Dash_Catch_Throw_Forehand_High_Back, Dash_Catch_Throw_Forehand_Mid_Back, 33},
        {Dash_Catch_Throw_Forehand_Low_Back, Dash_Catch_Throw_Forehand_Low_Back, 36},
        {Throw_Longest, Throw_Long, 22},
        {Throw_Normal, Throw_Normal, 17},
        {Throw_Short, Throw_Shortest, 15},
        {Throw_Catcher, Throw_Catcher, 17},
        {Throw_Running_Slow, Throw_Running_Slow, 32},
        {Throw_Running_Normal, Throw_Running_Normal, 12},
        {Throw_TwoStep_Normal, Throw_TwoStep_Normal, 30},
        {Throw_TwoStep_Slow, Throw_TwoStep_Slow, 33},
        {Throw_Fast_TwoRunner_1, Throw_Fast_TwoRunner_1, 8},
        {Throw_Fast_TwoRunner_2, Throw_Fast_TwoRunner_2, 9},
        {Throw_Fast_TwoRunner_3, Throw_Fast_TwoRunner_3, 10},
        {Skill_Brannoch, Skill_Brannoch, 9},
        {Ins_RunnigHandThrow_Low_R, Ins_RunnigHandThrow_Low_R, 18},
        {Ins_RunnigHandThrow_Low_L, Ins_RunnigHandThrow_Low_L, 19},
        {FielderR_Skill_Velu_Throw, FielderR_Skill_Dov_Throw, 15},
        {CatcherR_Skill_Tavish_Throw, CatcherR_Skill_Tavish_Throw, 7},
        {FielderR_Skill_Kip_High_Throw, FielderR_Skill_Kip_High_Throw, 10},
        {FielderR_Skill_Kip_Mid_Throw, FielderR_Skill_Kip_Mid_Throw, 6},
        {FielderR_Skill_Kip_Low_Throw, FielderR_Skill_Kip_Low_Throw, 6},
        {FielderR_Skill_Teo_Throw, FielderR_Skill_Teo_Throw, 15},
        {FielderR_Skill_Zef_JumpCatch_Throw, FielderR_Skill_Zef_JumpCatch_Throw, 15},
    };
    // Throws out of a running catch. Columns: 12, 3, 6 and 9 o'clock; in each longest, long, normal, short, shortest.
    constexpr uint8_t running[9][4][5] = {
        {{34, 20, 17, 20, 21}, {33, 23, 20, 19, 27}, {35, 20, 14, 25, 25}, {36, 22, 18, 30, 26}},  // Front, High
        {{34, 20, 17, 20, 21}, {33, 24, 20, 19, 27}, {35, 20, 14, 25, 25}, {36, 22, 18, 30, 26}},  // Front, Mid
        {{40, 27, 26, 27, 30}, {38, 31, 26, 27, 33}, {45, 27, 21, 32, 32}, {44, 30, 25, 26, 31}},  // Front, Low
        {{34, 20, 17, 20, 21}, {33, 23, 28, 19, 27}, {35, 20, 14, 25, 25}, {36, 22, 18, 30, 26}},  // Forehand, High
        {{34, 20, 17, 20, 21}, {33, 24, 28, 19, 27}, {35, 20, 14, 25, 25}, {36, 22, 18, 30, 26}},  // Forehand, Mid
        {{40, 27, 26, 27, 30}, {38, 31, 26, 27, 33}, {45, 27, 21, 32, 32}, {44, 30, 25, 26, 31}},  // Forehand, Low
        {{34, 20, 17, 20, 21}, {33, 23, 20, 19, 27}, {35, 20, 14, 25, 25}, {36, 22, 18, 30, 26}},  // Backhand, High
        {{34, 20, 17, 19, 21}, {33, 24, 20, 19, 27}, {35, 20, 14, 25, 25}, {36, 22, 18, 30, 26}},  // Backhand, Mid
        {{34, 20, 17, 20, 21}, {31, 27, 20, 19, 27}, {38, 20, 14, 26, 26}, {36, 22, 18, 30, 27}},  // Backhand, Low
    };
    StateFrames frames = FramesByState(rows);
    auto id = size_t(Ins_RunnigThrow_Front_High_12h_Longest);
    for (const auto& catches : running)
        for (const auto& clock : catches)
            for (uint8_t frame : clock) frames[id++] = frame;
    return frames;
}();
