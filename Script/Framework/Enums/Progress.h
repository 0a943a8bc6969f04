#pragma once

// Tutorial, achievements, events and leagues; languages.

#include "engine/reflect/Reflect.h"

// The steps of the in-match tutorial, each with its 2D or 3D animation or its control mask.
NAMED_ENUM(eInGameTutorialStep, None = 0, Animation_Start2D, Animation_Start3D_Scene04, Animation_Start3D_Scene05,
           Animation_Start3D_Scene06, Animation_Start3D_Scene07, Animation_Start3D_Scene08, Animation_Start3D_Scene09,
           Animation_Start3D_Scene10, Pitcher_Step1, Pitcher_Step2, Pitcher_Step3, Pitcher_Step4, Pitcher_Step5,
           Pitcher_Step6, Pitcher_Step7, Throw_Step1, Throw_Step2, Hitter_Step1, Hitter_Step2, Hitter_Step3,
           Hitter_Step4, Hitter_Step5, Hitter_Step6, Hitter_Step7, Hitter_Step8, Hitter_Step9, Hitter_Step10,
           Hitter_Step11, Hitter_Step12, Runner_Step1, Animation_Start2D_Scene11, Animation_Start2D_Scene12)

// The steps of the lobby tutorial.
NAMED_ENUM(eTutorialStep, None = -1, a00_InGameTutorial, a01_TalkAbout_BoxOpen, a02_oT_boxstart, a03_Waiting_BoxOpen,
           a04_oT_boxopen, a05_Fire_BoxOpen, a06_oT_reward, a07_oT_reward2, a08_oT_reward3, a09_TalkAbout_NewPlayer,
           a10_TalkAbout_PlayerChange, a11_oT_cardmenu, a12_TalkAbout_PlayerCardPos, a13_CardSelect, a14_oT_cardchange,
           a15_CardSelectintoLineup, a16_oT_end, a17_TalkAbout_PlayButton, a18_Play_01_start, a19_Play_01_start2,
           a99_iT_skip = 99)

// The fixed custom teams of the tutorial and test matches.
NAMED_ENUM(eCustomTeamType, Tutorial_Me = 0, Tutorial_You, Test_Me, Test_You)

// The achievement groups.
NAMED_ENUM(eAchievementType, Outgame = 0, Hitter, Pitcher, Defender)

// The achievement conditions: in-match records below 1000, account records from 1000.
NAMED_ENUM(eAchievementCondition, NONE = 0, Wins, WinningStreak, ScorePoint, Hits, TwoBaseHit, ThreeBaseHit, HomeRuns,
           TwoRunHomeRuns, ThreeRunHomeRuns, GrandHomeRuns, BackToBack, StrikeOut, LookingStrikeOut, PerfectGame,
           StolenBase, DoublePlay, TriplePlay, OutFielderAssist, Error, League = 1000, UserLevel, CardLevel, ChestOpen,
           QuestComplete, EarnGolds, EarnGems, CardUnlock, UniformCollect, PictureCollect, FrameCollect,
           CardDonationCommon, CardDonationRare, CardDonationEpic, ClubLeaguePlay, ClubLeagueWin,
           SeasonpassDefaultComplete, SeasonpassPurchased, SeasonpassYearComplete, SeasonpassYearPurchased)

// The text languages.
NAMED_ENUM(eLanguage, None = 0, English, Korean, Japanese, Chinese_Simplified, Chinese_Traditional, Italian, Spanish,
           Portuguese, Indonesian, Vietnamese, Hindi)

// The emoji kinds.
NAMED_ENUM(eEmojiType, Basic = 0, Limited, Normal)

// The display state of a promotion, sent in the login and reconnection answers.
NAMED_ENUM(ePromotionState, None = 0, OnlyBanner, FullPromotion)

// The club-league tiers.
NAMED_ENUM(eClubLeague, Bronze = 0, Silver, Gold, Platinum)

// The event modes.
NAMED_ENUM(eEventModeType, None = 0, FullCount)

// The mission conditions of event modes.
NAMED_ENUM(eEventModeCondition, None = 0, Wins, Homerun, Hit, StrikeOut, Score, Open_Chest, Get_Card, Use_Player_Win)

// The rewards of event-mode missions.
NAMED_ENUM(eEventModeRewardType, None = 0, Gold, Gem, Common_Chest, Rare_Chest, Epic_Chest, Legendary_Chest)

// The kinds of ranked-league seasons.
NAMED_ENUM(eVexorLeagueSeasonType, None = 0, Beta)

// The states of a ranked-league season, sent with the league data.
NAMED_ENUM(eVexorLeagueStateType, None = 0, SeasonProgress, SeasonCalculate, SeasonClosed)

// How a ranked-league bench slot is opened.
NAMED_ENUM(eVexorLeagueBenchSlotType, Default = 0, Goods, SeasonPass)

// States of a world-ranking season.
NAMED_ENUM(eWorldClassState, None = 0, Progress, BufferBeforeCalculate, EndAdjustment, Close)
