#pragma once

// The account, its currencies and looks, and what the server hands out at login.

#include "Script/Game.h"
#include "Script/Records/Enums.h"

namespace PacketData {
struct pd_GetItemResult;
}

namespace PacketData {

// The account state.
struct pd_UserInfo : Record {
    std::string NickName;
    int32_t UserLevel{}, UserExp{}, ScoreProgress{}, TotalWinCount{}, TotalWinStreak{}, ScoreChestPoint{},
        ScoreChestCount{};
    DateTime ScoreChestUpdatedAt;
    eLineupType SelectedLineupIDN{};
    bool bSetNickname{};
    int32_t TutorialProgress{}, UseUniformIDN{}, UseThumbIDN{}, UseFrameIDN{}, TotalPlayCount{};
    bool IsPlayStarted{}, SocialActive{};
    DateTime DailyShopExpiredAt, WeeklyShopExpiredAt;
    bool IsModerateImage{};
    DateTime LastRequestCardTime;
    int32_t CommonDonateCount{}, RareDonateCount{}, EpicDonateCount{};
    DateTime LastDonateTime, WeeklyDonateResetTime;
    bool RefuseInvitation{}, ClubActive{};
    DateTime ClubWeeklyendEventTime;
    bool GrowthfundLv{}, GrowthfundTrophy{}, Is_Disabled{}, Is_LeaguePackageSorted{};
    FIELDS(NickName, UserLevel, UserExp, ScoreProgress, TotalWinCount, TotalWinStreak, ScoreChestPoint, ScoreChestCount,
           ScoreChestUpdatedAt, SelectedLineupIDN, bSetNickname, TutorialProgress, UseUniformIDN, UseThumbIDN,
           UseFrameIDN, TotalPlayCount, IsPlayStarted, SocialActive, DailyShopExpiredAt, WeeklyShopExpiredAt,
           IsModerateImage, LastRequestCardTime, CommonDonateCount, RareDonateCount, EpicDonateCount, LastDonateTime,
           WeeklyDonateResetTime, RefuseInvitation, ClubActive, ClubWeeklyendEventTime, GrowthfundLv, GrowthfundTrophy,
           Is_Disabled, Is_LeaguePackageSorted)
};

// An amount of one currency or token kind.
struct pd_Goods : Record {
    eGoodsType goods_idn{};
    int64_t goods_value{};
    FIELDS(goods_idn, goods_value)
};

// An owned appearance item (uniform, icon or frame) and how it was obtained.
struct pd_Appearance : Record {
    int32_t appearance_idn{}, take_type{};
    FIELDS(appearance_idn, take_type)
};

// An owned appearance item with its kind.
struct pd_AppearanceWithType : pd_Appearance {
    pe_ItemType appearance_type{};
    FIELDS_AFTER(pd_Appearance, appearance_type)
};

// The equipped emoji in slot order and all owned emoji.
struct pd_EmojiData : Record {
    std::vector<int32_t> equip_emoji, emoji_idns;
    FIELDS(equip_emoji, emoji_idns)
};

// One uniform as the server's uniform table lists it (refreshed by RefreshData).
struct pd_UniformInfo : Record {
    int32_t UniformIDN{};
    std::string UniformName;
    bool UniformActivate{}, ShopAppearance{};
    DateTime UniformStartTime, UniformEndTime;
    std::string spriteName, UniformType;
    eGoodsType GoodsType{};
    int32_t GoodsValue{};
    std::string UniformRoute;
    FIELDS(UniformIDN, UniformName, UniformActivate, ShopAppearance, UniformStartTime, UniformEndTime, spriteName,
           UniformType, GoodsType, GoodsValue, UniformRoute)
};

// The ranked state.
struct pd_MatchInfo : Record {
    int32_t season{};
    std::string ai_id;
    int64_t last_account_idx{};
    int32_t elo_point{}, balance_point{}, matching_point{}, highest_elo_point{}, previous_elo_point{}, winning{};
    std::string cl_matched_player;
    FIELDS(season, ai_id, last_account_idx, elo_point, balance_point, matching_point, highest_elo_point,
           previous_elo_point, winning, cl_matched_player)
};

// One server setting.
struct pd_GameConfigData : Record {
    std::string name, value;
    FIELDS(name, value)
};

// One setting as id and value.
struct pd_GameConfigValue : Record {
    std::string id, value;
    FIELDS(id, value)

    pd_GameConfigValue() = default;
    pd_GameConfigValue(std::string name, std::string text) : id(std::move(name)), value(std::move(text)) {}
};

// A sign-in platform linked to the account.
struct pd_PlatformData : Record {
    LoginPlatform platform{};
    std::string platform_id;
    FIELDS(platform, platform_id)
};

// Whether the account is banned, the message to show and when it changed.
struct pd_BanInfo : Record {
    bool is_ban{};
    std::string message;
    DateTime updated_at;
    FIELDS(is_ban, message, updated_at)
};

// One forbidden word of the server's word list.
struct pd_BanWord : Record {
    std::string text;
    FIELDS(text)
};

// An account that was deleted.
struct pd_AccountDeleted : Record {
    int64_t account_idx{};
    std::string nickname;
    FIELDS(account_idx, nickname)
};

// An account whose deletion is scheduled and when.
struct pd_AccountDeleteSchedule : Record {
    int64_t account_idx{};
    DateTime deleted_at;
    FIELDS(account_idx, deleted_at)
};

// A relay server that a match may use, with the ping the client measured to it (milliseconds).
struct pd_ServerInfo : Record {
    std::string host;
    int32_t port{};
    std::string region;
    int64_t ping{};
    FIELDS(host, port, region, ping)
};

// A ping measured to a server region.
struct pd_ServerPingInfo : Record {
    std::string region;
    int64_t ping{};
    FIELDS(region, ping)
};

// The result of a season rollover to show at login.
struct pd_SeasonChangeInfo : Record {
    bool is_new{};
    int32_t elo_point{}, season_reward_chest{};
    std::shared_ptr<pd_GetItemResult> chest_info;
    std::shared_ptr<pd_Goods> extra_goods;
    FIELDS(is_new, elo_point, season_reward_chest, chest_info, extra_goods)
};

// A newly released player design and its release time.
struct pd_NewPlayerCard : Record {
    int32_t player_idn{};
    DateTime started_at;
    FIELDS(player_idn, started_at)
};

// A level-boost period for one player design.
struct pd_PlayerLevelBoosting : Record {
    int32_t player_idn{};
    DateTime started_at;
    int32_t boosting_day{};
    FIELDS(player_idn, started_at, boosting_day)

    DateTime GetEndTime() const { return started_at + TimeSpan::Days(boosting_day); }
};

// The account that already holds a platform id.
struct pd_PlatformAccount : Record {
    int64_t account_idx{};
    std::string nickname;
    int32_t user_level{};
    std::vector<std::shared_ptr<pd_Goods>> goods_info;
    FIELDS(account_idx, nickname, user_level, goods_info)
};

struct pd_RefreaschInfo : Record {
    eRefresh type{};
    FIELDS(type)
};

// The relay server of a match, and the match's room there.
struct ServerConnectInfo : Record {
    std::string url;           // address of the relay server, in the form the network client connects to
    int64_t game_group_idx{};  // index of the match's room and group on that relay server
    FIELDS(url, game_group_idx)
};

}  // namespace PacketData
