#pragma once

// Enumerations that the game shares with its servers. Their members travel by name.

#include "engine/reflect/Reflect.h"

namespace PacketData {

// Kinds of user data that can be asked for again.
NAMED_ENUM(eRefresh, None = 0, Player, Quest, Achievement, User, Appearance, Goods)

// Outcome of linking a sign-in platform to the account.
NAMED_ENUM(pe_PlatformResult, Success = 0, AlreadyRegist, OtherAccountRegist)

// Where the client goes after a server command.
NAMED_ENUM(pe_CheatMoveTo, Login = 0, Reconnect, Ignore)

// Kinds of parameters of server commands.
NAMED_ENUM(pe_CheatParamType, None = 0, Contains, Request)

// How the user signed in: DevID for development, Lumo the maker's account, Guest an account bound to the device.
NAMED_ENUM(LoginPlatform, Invalid = 0, DevID, Lumo, Facebook, Apple, Google, Guest)

// Whether the nickname was chosen, is the default or must be changed.
NAMED_ENUM(NicknameType, Default = 0, Changed, ShouldChange)

// What the badge of the gift box shows.
NAMED_ENUM(GiftNotiType, None = 0, Gift, Shoutcut)

// Server tables that can be asked for again.
NAMED_ENUM(eRefreshData, None = 0, ProfileUniform, SeasonPass_new, ShopInfo_ShopCategory, ShopInfo_ShopItem, BanWord)

// Why the server closes a session; Duplicated: the account signed in elsewhere.
NAMED_ENUM(pe_DisconnectType, Invalid = 0, Duplicated, Maintenance)

// The saved line-ups.
NAMED_ENUM(eLineupType, None = 0, League1, League2, League3, EventMode_FullCount = 11, VexorLeague = 99)

// The modes of a match.
NAMED_ENUM(eGameMode, None = 0, Tutorial = 17, ExerciseMode = 31, PvP, ClubLeague = 34, HitSimul, Friendly,
           ClubFriendly, FullCount, VexorLeague, FriendlyWithMyDeck, ClubFriendlyWithMyDeck, HitSimul_AI)

// Bit set: the attendance calendars.
NAMED_ENUM(eAttendanceRewardActiveType, None = 0, NewUser = 1, ReturningUser = 2, All = 3)

// Bit set: the days of an attendance calendar.
NAMED_ENUM(eAttendanceReward, None = 0, Day1 = 1, Day2 = 2, Day3 = 4, Day4 = 8, Day5 = 16, Day6 = 32, Day7 = 64,
           All = 127)

// The tracks of the season pass.
NAMED_ENUM(eSeasonPassRewardType, Default = 0, Golden, Platinum, Bonus)

// Bit set: the steps of the rewarded adverts outside matches.
NAMED_ENUM(eOutGameAdsStatusType, NONE = 0, Step_1_Available = 1, Step_1_Receive = 2, Step_1_Received = 4,
           Step_2_Unavailable = 8, Step_2_Available = 16, Step_2_Receive = 32, Step_2_Received = 64,
           Step_3_Unavailable = 128, Step_3_Available = 256, Step_3_Receive = 512, Step_3_Received = 1024,
           Step_4_Unavailable = 2048, Step_4_Available = 4096, Step_4_Receive = 8192, Step_4_Received = 16384,
           Ads_Available = 4369, Ads_Received = 17476)

// Kinds of pass and fund products.
NAMED_ENUM(ePassCategory, None = 0, SeasonPass, PlatinumPass, PlatinumPassUpgrade, GrowthFundLeague, GrowthFundLevel)

// Kinds of quests.
NAMED_ENUM(eQuestType, Normal = 0, Tutorial, Event)

// What a quest counts.
NAMED_ENUM(eQuestCondition, Wins = 0, Homerun, Hit, StrikeOut, Score, Open_Chest, Get_Card, Use_Player_Win)

// Where the button of a gift leads.
NAMED_ENUM(ShortCutType, None = 0, Web, Scene)

// Screens that can be opened directly.
NAMED_ENUM(eOutGameShortcut, None = 0, Profile, Uniform, Achievement, Mission, Lineup, Shop, Seasonpass, Emoji)

// Roles of club members, rising.
NAMED_ENUM(eClubRole, None = 0, Member, Elder, Co_leader, Leader)

// Changes of a role.
NAMED_ENUM(ClubRoleEdit, None = 0, Promote, Demote)

// How a club admits members.
NAMED_ENUM(eClubType, Open = 0, InviteOnly, Closed)

// What happened to the user's membership.
NAMED_ENUM(eClubNotiType, None = 0, Kick, Join)

// Whether a user is there.
NAMED_ENUM(eUserOnOffState, Disconnected = 0, Connect, Playing)

// Phases of a club league.
NAMED_ENUM(eClubLeagueState, Reserve = 0, WaitPlayable, Playable, EndAdjustment, Close)

// States of a club-league reward.
NAMED_ENUM(eClubLeagueReward, NotOpen = 0, Selection, Confirm)

// Club emblems.
NAMED_ENUM(eClubLogo, None = 0, BEAR, DOLPHINS, COBRAS, SPIDERS, SCORPIONS, TIGERS, EAGLES, PHOENIXS, UNICORNS,
           FLAMINGOES, MUMMIES, LEOPARDS, WAIKIKIS, MAPLES, IRONS, ARMY, CLOWNS, CHRISTMAS, DINOSAURS, FIREFLIES,
           PARROTS, PANTHERS, BULLS, CHAMELEONS, HEROES, FLORIDA, SHARKS, PIRATES, PIERROT, FIRECRACKERS, INVADERS,
           STARSTRIKERS, PRANKSTERS, KNIGHTS, SNOWMEN, PITBULLS, GATORS, RAPTORS, WEREWOLVES, USA, PUERTO_RICO, JAPAN,
           NETHERLANDS, DOMINICAN_REP, ISRAEL, CUBA, VENEZUELA, ITALY, AUSTRALIA, KOREA, COLOMBIA, MEXICO, TAIPEI,
           TAIPEI2, CANADA, CHINA, ENGLAND, CZECH_REP, PANAMA, NICARAGUA, WHIZZERS, MANTIS, REINDEER, CALAVERAS,
           ZOMBIES, COUNT = 65)

// The side chosen for a match against the computer.
NAMED_ENUM(eAIMatchPickHomeAway, None = 0, Home, Away)

// States of matchmaking.
NAMED_ENUM(eMatchState, None = 0, MatchPending, MatchAdd, MatchFind, MatchAiWait, Matched)

// States of a friendly-match room.
NAMED_ENUM(eRoomState, Creating = 0, Created, GameEnd)

// Time of day in the stadium.
NAMED_ENUM(eStadiumTimeZone, DayTime = 1, Evening, Night)

// How a match ended early.
NAMED_ENUM(GameGiveupType, None = 0, BothTimeout, OpponentTimeout, Giveup, VexorLeagueGiveup, VexorLeagueTimeout)

// How a room ended.
NAMED_ENUM(GameResultType, End = 0, EndNotExists, TimeoutWithAI)

// The result of a match for one side.
NAMED_ENUM(pe_GameResult, Draw = 0, Win, Lose)

// Bit set: the rewards of a season-pass track.
NAMED_ENUM(eSeasonPassRewardFlag, None = 0, Reward1 = 1, Reward2 = 2, Reward3 = 4, Reward4 = 8, Reward5 = 16,
           Reward6 = 32, Reward7 = 64, Reward8 = 128, Reward9 = 256, Reward10 = 512, Reward11 = 1024, Reward12 = 2048,
           Reward13 = 4096, Reward14 = 8192, Reward15 = 16384, Reward16 = 32768, Reward17 = 65536, Reward18 = 131072,
           Reward19 = 262144, Reward20 = 524288, Reward21 = 1048576, Reward22 = 2097152, Reward23 = 4194304,
           Reward24 = 8388608, Reward25 = 16777216, Reward26 = 33554432, Reward27 = 67108864, Reward28 = 134217728,
           Reward29 = 268435456, Reward30 = 536870912, Reward31 = 1073741824)

// Bit set: the rewards of an event mode.
NAMED_ENUM(EventModeRewardFlags, None = 0, Slot1 = 1, Slot2 = 2, Slot3 = 4, Slot4 = 8, Slot5 = 16, Slot6 = 32,
           Slot7 = 64, Slot8 = 128, Slot9 = 256, Slot10 = 512, Slot11 = 1024, Slot12 = 2048, Slot13 = 4096,
           Slot14 = 8192, Slot15 = 16384, Slot16 = 32768, Slot17 = 65536, Slot18 = 131072, Slot19 = 262144,
           Slot20 = 524288, Slot21 = 1048576, Slot22 = 2097152, Slot23 = 4194304, Slot24 = 8388608, Slot25 = 16777216,
           Slot26 = 33554432, Slot27 = 67108864, Slot28 = 134217728, Slot29 = 268435456, Slot30 = 536870912,
           Slot31 = 1073741824)

}  // namespace PacketData

namespace Tcp::Session::Game {

// Bit set: what is reported about another user.
NAMED_ENUM(eReportType, NONE = 0, ClubName = 1, ClubDescription = 2, Nickname = 4, Thumbnail = 8, HackDoubt = 16,
           ClubChat = 32)

// How a chance chest was obtained.
NAMED_ENUM(eChanceBuyType, None = -1, Gem, SeasonPass, Iap, AttendanceReward)

// States of a chance chest.
NAMED_ENUM(eChanceRewardState, None = -1, Wait, Done)

// Outcome of reporting a watched advert.
NAMED_ENUM(eOutGameAdsUpdateCode, Success = 0, StatusMatchError = 100)

// Bench groups of the Vexor league.
NAMED_ENUM(eBenchPlayerType, Pitcher = 0, Catcher, OutField, InField)

}  // namespace Tcp::Session::Game

namespace Tcp::PVP {

// First join, join after a lost connection, or first join of a match started again.
NAMED_ENUM(PVPJoinType, Init = 0, Reconnect, Restart)

// Delay states of a player.
NAMED_ENUM(pe_Delay, Delay = 0, BackToNormal, Reconnecting, Reconnected, Disconnected, Wait)

// Betting actions.
NAMED_ENUM(eBettingType, None = 0, Betting, Call, Raise)

// States of betting.
NAMED_ENUM(eBettingState, BettingWait = 0, Betting, BettingNotEnoughWait, BettingOnlyCall, BettingNotEnough,
           BettingBoth, BettingMax)

}  // namespace Tcp::PVP

namespace Tcp::Club {

// First join, or join after the connection was restored.
NAMED_ENUM(JoinType, Init = 0, Reconnect)

// Kinds of chat entries.
NAMED_ENUM(eChat, None = 0, Chat, Emoji, Noti_Kicked, Noti_Leave, Noti_Promote, Noti_Demote, Noti_Create, Noti_Join,
           Noti_Accept, Donation, Gift, Noti_LeaderChange, FriendlyMatch, NewPlayerCard)

}  // namespace Tcp::Club
