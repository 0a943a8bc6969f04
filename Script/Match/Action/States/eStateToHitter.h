#pragma once

// The batter's states. In the names of the swings In, Mid and Out are the thirds of the zone as the batter sees them;
// in those of the bunts L, C and R are its columns. MaxHitterState is no state: from there on he is a runner.

#include "engine/reflect/Reflect.h"

// clang-format off

NAMED_ENUM(eStateToHitter,
    Idle_N = 0, SwingReady_N, SwingReadyIdle, SwingStart, RapidSwing_N, SwingInCenter, SwingInHigh, SwingInLow,
    SwingMidCenter, SwingMidHigh, SwingMidLow, SwingOutCenter, SwingOutHigh, SwingOutLow, UpperSwingInCenter,
    UpperSwingInHigh, UpperSwingInLow, UpperSwingMidCenter, UpperSwingMidHigh, UpperSwingMidLow, UpperSwingOutCenter,
    UpperSwingOutHigh, UpperSwingOutLow, RapidSwingInCenter, RapidSwingInHigh, RapidSwingInLow, RapidSwingMidCenter,
    RapidSwingMidHigh, RapidSwingMidLow, RapidSwingOutCenter, RapidSwingOutHigh, RapidSwingOutLow, SwingAirInCenter,
    SwingAirInCenter_Out, SwingAirInHigh, SwingAirInHigh_Out, SwingAirInLow, SwingAirInLow_Out, SwingAirMidCenter,
    SwingAirMidCenter_Out, SwingAirMidHigh, SwingAirMidHigh_Out, SwingAirMidLow, SwingAirMidLow_Out,
    SwingAirOutCenter, SwingAirOutCenter_Out, SwingAirOutHigh, SwingAirOutHigh_Out, SwingAirOutLow,
    SwingAirOutLow_Out, SwingAirInCenter_02, SwingAirInCenter_Out_02, SwingAirInHigh_02, SwingAirInHigh_Out_02,
    SwingAirInLow_02, SwingAirInLow_Out_02, SwingAirMidCenter_02, SwingAirMidCenter_Out_02, SwingAirMidHigh_02,
    SwingAirMidHigh_Out_02, SwingAirMidLow_02, SwingAirMidLow_Out_02, SwingAirOutCenter_02, SwingAirOutCenter_Out_02,
    SwingAirOutHigh_02, SwingAirOutHigh_Out_02, SwingAirOutLow_02, SwingAirOutLow_Out_02, HomerunInCenter,
    HomerunInHigh, HomerunInLow, HomerunMidCenter, HomerunMidHigh, HomerunMidLow, HomerunOutCenter, HomerunOutHigh,
    HomerunOutLow, BuntCancel, BuntIdle1B, BuntIdle2B, BuntIdle3B, Bunt_CCenter, Bunt_CHigh, Bunt_CLow, Bunt_LCenter,
    Bunt_LHigh, Bunt_LLow, Bunt_RCenter, Bunt_RHigh, Bunt_RLow, BuntReady, BuntHit_CCenter, BuntHit_CHigh,
    BuntHit_CLow, BuntHit_LCenter, BuntHit_LHigh, BuntHit_LLow, BuntHit_RCenter, BuntHit_RHigh, BuntHit_RLow,
    DeadBall_Body, DeadBall_Head, DeadBall_Foot, FourBall, LookingOther, LookingOther_Out, LookingInside, SideHitArea,
    SideHitAreaIdle, EnterBox01, EnterBox02, EnterBox03, Skill_SwingReady, Skill_Rudge_Idle, Skill_Rudge_SwingReady,
    HitterL_Skill_Teo_Idle, HitterL_Skill_Suvi_Idle_01, HitterL_Skill_Suvi_Idle_02, HitterL_Skill_Suvi_Idle_02_Loop,
    HitterL_Skill_Suvi_Idle_01_SwingReady, HitterL_Skill_Suvi_Idle_02_SwingReady, HitterL_Skill_Ema_Idle_01,
    HitterL_Skill_Ema_Idle_02, HitterL_Skill_Ema_Idle_02_Loop, HitterL_Skill_Ema_Idle_01_SwingReady,
    HitterL_Skill_Ema_Idle_02_SwingReady, Skill_Quenby_Start, Skill_Odalys_Start, HitterL_Skill_Imre_Idle_Start_00,
    HitterL_Skill_Imre_Idle_Start_01, HitterR_Skill_Lev_Start, HitterR_Skill_Lev_Idle, HitterR_Skill_Lev_SwingReady,
    HitterR_Skill_Stroud_Idle, HitterR_Skill_Stroud_Idle_01, HitterR_Skill_Stroud_Idle_02,
    HitterR_Skill_Stroud_SwingReady, HitterR_Skill_Stroud_SwingStart, HitterR_Skill_Stroud_Looking_01,
    HitterR_Skill_Stroud_Looking, HitterL_Skill_Teo_Idle_Start, HitterL_Skill_Ruvik_Idle_Start,
    HitterL_Skill_Ruvik_Idle, HitterL_Skill_Ruvik_SwingReady, HitterL_Skill_Ruvik_Ball_Looking,
    HitterL_Skill_Hoku_Idle_Start, HitterL_Skill_Hoku_Idle, HitterL_Skill_Hoku_SwingReady, HitterR_Skill_Dov_Start,
    HitterR_Skill_Dov_Idle, HitterR_Skill_Dov_SwingReady, HitterL_Skill_Brandt_Start, HitterR_Skill_Veda_Idle,
    HitterR_Skill_Veda_SwingReady, HitterR_Skill_Ike_Start, HitterR_Skill_Ike_Charging, HitterR_Skill_Ike_SwingReady,
    HitterL_Skill_Nils_Start_Left, HitterL_Skill_Nils_Start_Center, HitterL_Skill_Nils_Start_Right,
    HitterL_Skill_Nils_Idle, HitterL_Skill_Nils_SwingReady, HitterR_Skill_Merrit_Idle,
    HitterR_Skill_Merrit_SwingReady, MaxHitterState)
