#pragma once

#include "engine/reflect/Reflect.h"

// The shots of a match. A camera template is named like its step.
NAMED_ENUM(eCameraStep, None = 0, StartGame_LeftTeam, StartGame_RightTeam, StartGame_LineUpToHome,
           StartGame_LineUpToAway, EnterPitcher_LeftHander, EnterPitcher_RightHander, EnterHitter_LeftHander,
           EnterHitter_RightHander, ChangeTurns, Pitcher_LeftHander, Pitcher_RightHander, Pitcher_FromHitter,
           InPlayReady_First_Hitter_Down, InPlayReady_First_Hitter_Up, InPlayReady_Hitter_Nils_Left,
           InPlayReady_Hitter_Nils_Right, InPlayReady_Hitter_Nils_Center, InPlayReady_Hitter_Down,
           InPlayReady_Hitter_Up, InPlayReady_Pitcher_LeftHander, InPlayReady_Pitcher_RightHander,
           InPlayReady_Pitcher_FromHitter, StealPlay, StealPlay1, StealPlay2, CheckPlay, ErrorPlay, DeadBallPlay,
           CheckBase1, CheckBase2, CheckBase3, HomeRunPlay, HomeRun_Nodoubt_Fly_Left, HomeRun_Nodoubt_Fly_Right,
           HomeRun_Nodoubt_LeftHitter, HomeRun_Nodoubt_RightHitter, HomeRun_Nodoubt_1, HomeRun_Nodoubt_1_Back,
           HomeRun_Nodoubt_2_1_Left, HomeRun_Nodoubt_2_1_Right, HomeRun_Nodoubt_2_2_Left, HomeRun_Nodoubt_2_2_Right,
           HomeRun_Nodoubt_3_Up, HomeRun_Nodoubt_3_UpLeft, HomeRun_Nodoubt_3_UpRight, HomeRun_Nodoubt_3_Left,
           HomeRun_Nodoubt_3_Right, HomeRun_Nodoubt_3_Fly, Foul, Foul_Breathtaking, Foul_OutGroundFrontLeft,
           Foul_OutGroundFrontRight, Foul_Ground, HitsPlay, HitsPlay_L, HitsPlay_R, HitsPlay_Player,
           HomeRunModeHitsPlay, HitsPlay_CurveSkill, HitsPlay_CurveSkill_Brandt, ChangePitcher_LeftHander,
           ChangePitcher_RightHander, ChangeCatcher, ChangeFielder_1B, ChangeFielder_2B, ChangeFielder_3B,
           ChangeFielder_SS, ChangeFielder_LF, ChangeFielder_CF, ChangeFielder_RF, ChangeRunner, ChangeRunner_1B,
           ChangeRunner_2B, ChangeRunner_3B, ChangeHitter_Left, ChangeHitter_Right, EndInning_LeftTeam,
           EndInning_RightTeam, EndGame_LeftTeam, EndGame_RightTeam, AfterHit_Right_Down, AfterHit_Right_Up,
           AfterHit_Center_Down, AfterHit_Center_Up, AfterHit_Left_Down, AfterHit_Left_Up, SimulationView,
           SimulMiniViewHitsPlay, Base1View, Base1View_1, Base1View_2, Base1View_3, Base1View_4, Base1View_5,
           BaseHomeView, TimeOutWait, Skill_Tavish_StealPlay1, Skill_Tavish_StealPlay2, Cam01_1_RightHandler,
           Cam01_2_RightHandler, Cam02_1_LeftHandler, Cam02_2_LeftHandler, Cam03_1_InPlayReady_Hitter_Down_LeftHitter,
           Cam03_1_InPlayReady_Hitter_Down_RightHitter, Cam03_2_InPlayReady_Hitter_Down_Left_Hitter,
           Cam03_2_InPlayReady_Hitter_Down_RightHitter, Max)

// The picture-in-picture shots.
NAMED_ENUM(eSmallCameraStep, MiniViewHitsPlay = 0, MiniSimulationView, StealPlayMini1, StealPlayMini2)
