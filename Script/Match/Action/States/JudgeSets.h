#pragma once

// What kind of state an umpire is in.

#include "Script/Match/Action/States/StateSet.h"
#include "Script/Match/Action/States/eStateToJudge.h"

namespace JudgeSets {
using enum eStateToJudge;

// Calls.
inline constexpr StateSet StateToDecision{{BaseOutNormal, Deadball}, {Strike, WildPitch_R}};
inline constexpr StateSet StateToStand{Idle_Stand, ReadyToStand};
inline constexpr StateSet StateToReady{Idle_Ready, StandToReady};
}  // namespace JudgeSets
