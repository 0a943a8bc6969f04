#pragma once

// The pitcher's own states, numbered on from the fielder's. Set is the stretch, Wide the wind-up.

#include "engine/reflect/Reflect.h"

// clang-format off

NAMED_ENUM(eStateToPitcher,
    Holdrun1B = 407, Holdrun2B, Holdrun3B, Set_Ready01, Set_Ready02, Set_Idle, Set_PitchA, Set_PitchB, Set_End,
    Set_Idle_Tired, Set_Idle_Tired_01, Set_Idle_Tired_02, Set_Idle_Tired_03, Wide_Ready01, Wide_Ready02, Wide_Idle,
    Wide_PitchA, Wide_PitchB, Wide_End, Wide_Idle_Tired, Wide_Idle_Tired_01, Wide_Idle_Tired_02, Wide_Idle_Tired_03,
    Stand, Down, Lookback1B, Lookback3B, Good, Good1, Good2, Good3, KKK, Sad, Yolen_Good, Yolen_Good_With_Ilse,
    Sign_Yes, Sign_No, Check1, Check2, Check3, Haldor_Set_Idle, Haldor_Wide_Idle, Yolen_Set_Ready,
    Yolen_Set_Ready_With_Ilse, Set_Ready_Balthus_s, Set_Ready_Balthus_w, PitcherR_Skill_Hesketh_s,
    PitcherR_Skill_Hesketh_w, PitcherR_Skill_Ruvik_Strike_Stand, PitcherR_Skill_Ruvik_Good, PitcherR_Skill_Ruvik_KKK,
    PitcherR_Skill_Veda_Pitching_Start, PitcherR_Skill_Veda_w_Idle, PitcherR_Skill_Veda_s_Idle,
    PitcherR_Skill_Veda_w_PitchA_Underhand, PitcherR_Skill_Veda_s_PitchA_Underhand, PitcherR_Skill_Veda_Good,
    PitcherR_Skill_Eamon_w_PitchA, PitcherR_Skill_Eamon_s_PitchA, PitcherR_Skill_Eamon_w_PitchB,
    PitcherR_Skill_Eamon_s_PitchB, PitcherR_Skill_Eamon_Stand, Rolf_Check)
