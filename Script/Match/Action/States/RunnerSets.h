#pragma once

// What kind of state a runner is in.

#include "Script/Match/Action/States/StateSet.h"
#include "Script/Match/Action/States/eStateToRunner.h"

// clang-format off

namespace RunnerSets {
using enum eStateToRunner;

inline constexpr StateSet mStatesRunning{{Run_Walk, Run_Spurt}, Run_Taunt, Skill_Mirek_Run};
inline constexpr StateSet StateToMoving{{Run_Walk, Run_Spurt}, Run_Taunt, RunStop_Normal, RunStop_Slow,
    RunStop_SlidingFeet, RunStop_SlidingHead, RunStop_1B, Skill_Mirek_Run, Runner_Skill_Bertil_Sliding};
inline constexpr StateSet StateToStop{Stand_Idle1, Stand_Idle2, RunStop_Normal_End, RunStop_Slow_End,
    RunStop_SlidingFeet_Stand, RunStop_SlidingHead_Stand, {RunStop_SlidingHead_Stand_Tamberly, RunStop_Home},
    Skill_Mirek_Ready, Runner_Skill_Bertil_Sliding_Stand, Runner_Skill_Bertil_Sliding_Out};
inline constexpr StateSet StateToOnlyRunning{{Run_Slow, Run_Spurt}, Run_Taunt, Skill_Mirek_Run};
inline constexpr StateSet StateToRunningNormal{{Run_Normal, Runner_Skill_Lev_Run},
    {Runner_Skill_Corwin_01, Run_Spurt}, Skill_Mirek_Run};
inline constexpr StateSet StateToStopping{RunStop_Normal, RunStop_Slow, RunStop_SlidingFeet, RunStop_SlidingHead,
    RunStop_SlidingHead_Tamberly, Runner_Skill_Bertil_Sliding};
inline constexpr StateSet StateToSliding{RunStop_SlidingFeet, RunStop_SlidingHead, RunStop_SlidingHead_Tamberly,
    Runner_Skill_Bertil_Sliding};
inline constexpr StateSet StateToSlidingStand{RunStop_SlidingFeet_Stand, RunStop_SlidingHead_Stand,
    RunStop_SlidingHead_Stand_Tamberly, Runner_Skill_Bertil_Sliding_Stand, Runner_Skill_Bertil_Sliding_Out};
inline constexpr StateSet StateToLead{{Lead_Idle1, Lead_LeftSideStep}};
inline constexpr StateSet StateToLeadStep{{Lead_SideStep, Lead_LeftSideStep}};
inline constexpr StateSet StateToLeadIdle{{Lead_Idle1, Lead_Idle4}};
inline constexpr StateSet StateToStandIdle{Stand_Idle1, Stand_Idle2};
inline constexpr StateSet StateToTurn{Run_Uturn};
}  // namespace RunnerSets
