/*
 * Groups the pitcher's states into compile-time sets by phase; braced pairs are runs in the order
 * of eStateToPitcher, so moving a state there can change its set.
 */
#pragma once

// What kind of state of his own the pitcher is in.

#include "Script/Match/Action/States/StateSet.h"
#include "Script/Match/Action/States/eStateToPitcher.h"

// clang-format off

namespace PitcherSets {
using enum eStateToPitcher;

// Includes its own pitching states, so membership alone doesn't mean that he is still waiting.
inline constexpr StateSet StateToSetup{{Set_Ready01, Set_PitchA}, Set_End, Haldor_Set_Idle,
    PitcherR_Skill_Veda_s_PitchA_Underhand, PitcherR_Skill_Eamon_s_PitchA};
inline constexpr StateSet StateToWide{{Wide_Ready01, Wide_PitchA}, Wide_End, Haldor_Wide_Idle,
    PitcherR_Skill_Veda_w_PitchA_Underhand, PitcherR_Skill_Eamon_w_PitchA};
// Each of these six is also in StateToSetup or StateToWide.
inline constexpr StateSet StateToPitch{Set_PitchA, Wide_PitchA, PitcherR_Skill_Veda_w_PitchA_Underhand,
    PitcherR_Skill_Veda_s_PitchA_Underhand, PitcherR_Skill_Eamon_w_PitchA, PitcherR_Skill_Eamon_s_PitchA};
inline constexpr StateSet StateToStand{Stand, PitcherR_Skill_Ruvik_Strike_Stand, PitcherR_Skill_Eamon_Stand};
inline constexpr StateSet StateToWaitingForPitch{{Yolen_Set_Ready, PitcherR_Skill_Hesketh_w},
    PitcherR_Skill_Veda_Pitching_Start};
inline constexpr StateSet StateToCheckBase{{Holdrun1B, Holdrun3B}};
}  // namespace PitcherSets
