#pragma once

// How a fielder keeps the ball: by the angle in degrees between his facing and the way home, and the frame at which
// each hold ends. Below 40 degrees a fair draw decides between two.

#include "Script/Match/Action/States/StateFrames.h"

struct HoldRow {
    float from;
    eStateToDefender state;
    int32_t end;
};
inline constexpr HoldRow HoldTypes[] = {
    {135, eStateToDefender::Throw_HoldType4, 58}, {75, eStateToDefender::Throw_HoldType2, 60},
    {40, eStateToDefender::Throw_HoldType5, 58},  {0, eStateToDefender::Throw_HoldType1, 74},
    {0, eStateToDefender::Throw_HoldType3, 64},
};

// The motion that goes on from a catch. Each row stands for three: high, middle and low.
struct FollowRow {
    eStateToDefender from, to;
};
inline constexpr FollowRow RunningHolds[] = {
    {eStateToDefender::Ins_RunnigCatch_Front_High, eStateToDefender::Ins_RunnigHold_Front_High},
    {eStateToDefender::Ins_RunnigCatch_Forehand_High, eStateToDefender::Ins_RunnigHold_Forehand_High},
    {eStateToDefender::Ins_RunnigCatch_Backhand_High, eStateToDefender::Ins_RunnigHold_Forehand_High},
};
