#pragma once

// What kind of state of his own the catcher is in.

#include "Script/Match/Action/States/StateSet.h"
#include "Script/Match/Action/States/eStateToCatcher.h"

// clang-format off

namespace CatcherSets {
using enum eStateToCatcher;

inline constexpr StateSet StateToCatchReady{ReadyToCatch, ReadyToOndine, {PlayerChangeIdle, ReadyToPerrin_R},
    CatcherR_Skill_Oda_Sign, Catcher_Skill_Osric_Ready};
inline constexpr StateSet StateToSad{Sad_Stand, Sad_Idle};
inline constexpr StateSet StateToError{L_Wildpitch, R_Wildpitch};
inline constexpr StateSet StateToIBBIdle{IBB_Idle_L, IBB_Idle_R};
}  // namespace CatcherSets
