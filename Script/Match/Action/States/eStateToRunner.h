#pragma once

// A runner's states, numbered on from the batter's.

#include "engine/reflect/Reflect.h"

// clang-format off

NAMED_ENUM(eStateToRunner,
    Stand_Idle1 = 164, Stand_Idle2, Change_Stretch, Lead_Idle1, Lead_Idle2, Lead_Idle3, Lead_Idle4, Lead_SideStep,
    Lead_RightSideStep, Lead_LeftSideStep, Run_Walk, Run_Slow, Run_Normal, Run_SkillNoraml, Run_Skill_Hoku_Normal,
    Runner_Skill_Lev_Run, Run_Skill_Hoku_Slow, Runner_Skill_Lev_Run_Slow, Runner_Skill_Corwin_01,
    Runner_Skill_Corwin_02, Run_Spurt, Run_Uturn, Run_Taunt, RunStop_Normal, RunStop_Normal_End, RunStop_Slow,
    RunStop_Slow_End, RunStop_SlidingFeet, RunStop_SlidingFeet_Stand, RunStop_SlidingHead, RunStop_SlidingHead_Stand,
    RunStop_SlidingHead_Tamberly, RunStop_SlidingHead_Stand_Tamberly, RunStop_1B, RunStop_Home, RunStop_HomeOfHomrun,
    RunStop_HomeOfHomrun_End, RunStop_HomeOfTauntHomrun, RunStop_HomeOfTauntHomrun_End, Sliding_head_Out,
    Lead_Stand_Out, Sliding_head_Stand_Idle1, Sliding_head_Stand_Idle2, Sliding_head_Stand_Idle3,
    Runner_Acrobatics_Plate, Skill_Mirek_Ready, Skill_Mirek_Run, Runner_Skill_Bertil_Sliding,
    Runner_Skill_Bertil_Sliding_Stand, Runner_Skill_Bertil_Sliding_Out)
