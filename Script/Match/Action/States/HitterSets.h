/*
 * Sorts the batter's states into compile-time sets, so that code can ask for a phase of his turn
 * at bat instead of comparing single states. An inner pair of braces is a run from one state to
 * another in enum order, and a bare name is one state. Reordering eStateToHitter therefore changes
 * the sets. The sets overlap, so one state can answer to several of them.
 */
#pragma once

// What kind of state the batter is in. A runner is in none of these.

#include "Script/Match/Action/States/StateSet.h"
#include "Script/Match/Action/States/eStateToHitter.h"

// clang-format off

namespace HitterSets {
using enum eStateToHitter;

// The double braces make this a run; with single braces it would be just the two named states.
inline constexpr StateSet StateToEnter{{EnterBox01, EnterBox03}};
inline constexpr StateSet StateToHitterReady{{Skill_Quenby_Start, HitterR_Skill_Lev_Start},
    HitterL_Skill_Teo_Idle_Start, HitterL_Skill_Ruvik_Idle_Start, HitterL_Skill_Hoku_Idle_Start,
    HitterR_Skill_Dov_Start, HitterL_Skill_Brandt_Start,
    {HitterL_Skill_Nils_Start_Left, HitterL_Skill_Nils_Start_Right}};
inline constexpr StateSet StateToIdle{Idle_N, Skill_Rudge_Idle,
    {HitterL_Skill_Teo_Idle, HitterL_Skill_Suvi_Idle_02_Loop},
    {HitterL_Skill_Ema_Idle_01, HitterL_Skill_Ema_Idle_02_Loop}, HitterR_Skill_Lev_Idle,
    {HitterR_Skill_Stroud_Idle, HitterR_Skill_Stroud_Idle_02}, HitterL_Skill_Ruvik_Idle, HitterL_Skill_Hoku_Idle,
    HitterR_Skill_Dov_Idle, HitterR_Skill_Veda_Idle, HitterL_Skill_Nils_Idle, HitterR_Skill_Merrit_Idle};
inline constexpr StateSet StateToSwingReady{SwingReady_N, SwingReadyIdle, Skill_SwingReady, Skill_Rudge_SwingReady,
    HitterL_Skill_Suvi_Idle_01_SwingReady, HitterL_Skill_Suvi_Idle_02_SwingReady,
    HitterL_Skill_Ema_Idle_01_SwingReady, HitterL_Skill_Ema_Idle_02_SwingReady, HitterR_Skill_Lev_SwingReady,
    HitterR_Skill_Stroud_SwingReady, HitterL_Skill_Ruvik_SwingReady, HitterL_Skill_Hoku_SwingReady,
    HitterR_Skill_Dov_SwingReady, {HitterR_Skill_Veda_SwingReady, HitterR_Skill_Ike_SwingReady},
    HitterL_Skill_Nils_SwingReady, HitterR_Skill_Merrit_SwingReady};
inline constexpr StateSet StateToSwingStart{SwingStart, HitterR_Skill_Stroud_SwingStart};
inline constexpr StateSet StatesSwing{{RapidSwing_N, HomerunOutLow}};
// Listed one by one: nine zones, inside, middle and outside by centre, high and low, each in two
// variants, which makes 18 states. A further variant has to be added by name.
inline constexpr StateSet StateToAirSwingOut{SwingAirInCenter_Out, SwingAirInHigh_Out, SwingAirInLow_Out,
    SwingAirMidCenter_Out, SwingAirMidHigh_Out, SwingAirMidLow_Out, SwingAirOutCenter_Out, SwingAirOutHigh_Out,
    SwingAirOutLow_Out, SwingAirInCenter_Out_02, SwingAirInHigh_Out_02, SwingAirInLow_Out_02,
    SwingAirMidCenter_Out_02, SwingAirMidHigh_Out_02, SwingAirMidLow_Out_02, SwingAirOutCenter_Out_02,
    SwingAirOutHigh_Out_02, SwingAirOutLow_Out_02};
inline constexpr StateSet StateToLooking{LookingOther, LookingInside, HitterR_Skill_Stroud_Looking_01,
    HitterR_Skill_Stroud_Looking};
inline constexpr StateSet StateToDeadBall{{DeadBall_Body, DeadBall_Foot}};
inline constexpr StateSet StateToFourBall{FourBall};
inline constexpr StateSet StateToBuntHit{{BuntHit_CCenter, BuntHit_RLow}};
inline constexpr StateSet StateToBuntIdle{{BuntIdle1B, Bunt_RLow}};
// The union of StateToBuntIdle and StateToBuntHit, written out again, so a change to either run
// must be made here too.
inline constexpr StateSet StateToBunt{{BuntIdle1B, Bunt_RLow}, {BuntHit_CCenter, BuntHit_RLow}};
inline constexpr StateSet StateToBuntReady{BuntReady};
inline constexpr StateSet StateToBuntCancel{BuntCancel};
// This state is in StateToSwingReady as well; the set of one tells it apart from the rest.
inline constexpr StateSet StateToSwingReadyIdle{SwingReadyIdle};
}  // namespace HitterSets
