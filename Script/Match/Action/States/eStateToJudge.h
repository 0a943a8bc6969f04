#pragma once

// An umpire's states.

#include "engine/reflect/Reflect.h"

// clang-format off

NAMED_ENUM(eStateToJudge,
    BaseOutNormal = 0, BaseOutOver, BaseSafeNormal, BaseSafeOver, Deadball, Idle_LookAround, Idle_Ready, Idle_Stand,
    ReadyToStand, StandToReady, Strike, StrikeOut1, StrikeOut2, WildPitch_L, WildPitch_R, Run, RunToDugout)
