#pragma once

// The catcher's own states, numbered on from the fielder's.

#include "engine/reflect/Reflect.h"

// clang-format off

NAMED_ENUM(eStateToCatcher,
    Ball_CHighCatch = 407, Ball_CHighMove, Ball_CLowCatch, Ball_CLowMove, Ball_LCenterCatch, Ball_LCenterMove,
    Ball_LHighCatch, Ball_LHighMove, Ball_LLowCatch, Ball_LLowMove, Ball_RCenterCatch, Ball_RCenterMove,
    Ball_RHighCatch, Ball_RHighMove, Ball_RLowCatch, Ball_RLowMove, Ball_Catch_01, Ball_Catch_02, Ball_Catch_03,
    Ball_Catch_04, Ball_Catch_05, Ball_Catch_06, Ball_Catch_07, Ball_Catch_08, Ball_Catch_09, Ball_Catch_10,
    Ball_Catch_11, Ball_Catch_12, Ball_Catch_13, Ball_Catch_14, Ball_Catch_15, Ball_Catch_16, L_Wildpitch,
    R_Wildpitch, ReadyToCatch, ReadyToOndine, SignIdle, PlayerChangeIdle, Ilse_Idle, Ilse_Idle_With_Yolen,
    ReadyToPerrin_L, ReadyToPerrin_R, Ball_Perrin_Catch_01, Ball_Perrin_Catch_02, Ball_Perrin_Catch_03,
    Ball_Perrin_Catch_04, Ball_Perrin_Catch_05, Ball_Perrin_Catch_06, Ball_Perrin_Catch_07, Ball_Perrin_Catch_08,
    Ball_Perrin_Catch_09, Ball_Perrin_Catch_10, Ball_Perrin_Catch_11, Ball_Perrin_Catch_12, Ball_Perrin_Catch_13,
    Ball_Perrin_Catch_14, Ball_Perrin_Catch_15, Ball_Perrin_Catch_16, Strike_Perrin_CHighCatch,
    Strike_Perrin_CLowCatch, Strike_Perrin_LCenterCatch, Strike_Perrin_LHighCatch, Strike_Perrin_LLowCatch,
    Strike_Perrin_RCenterCatch, Strike_Perrin_RHighCatch, Strike_Perrin_RLowCatch, Strike_CCenterCatch,
    Strike_CHighCatch, Strike_CLowCatch, Strike_LCenterCatch, Strike_LHighCatch, Strike_LLowCatch,
    Strike_RCenterCatch, Strike_RHighCatch, Strike_RLowCatch, Strike_CCenterIdle, Strike_CHighIdle, Strike_CLowIdle,
    Strike_LCenterIdle, Strike_LHighIdle, Strike_LLowIdle, Strike_RCenterIdle, Strike_RHighIdle, Strike_RLowIdle,
    ThrowRoPicher, Good, HitterEnterBox, KKK, Sad_Stand, Sad_Idle, Ilse_Good_With_Yolen, IBB_Stand, IBB_Move_L,
    IBB_Move_R, IBB_Idle_L, IBB_Idle_R, IBB_Catch_L, IBB_Catch_R, IBB_CatchIdle_L, IBB_CatchIdle_R,
    Catcher_Acrobatics_Plate_Tag_Stand, CatcherR_Skill_Oda_Sign, Catcher_Skill_Osric_Ready)
