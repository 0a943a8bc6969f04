#pragma once

// Requests about cards, line-ups and the profile.

#include "Script/Game.h"
#include "Script/Records/Enums.h"
#include "Script/Records/Message.h"

namespace PacketData {
struct pd_GetItemResult;
struct pd_Goods;
struct pd_Lineup;
struct pd_PlayerInfo;
}  // namespace PacketData

namespace Tcp::Session::Game {

using namespace PacketData;

struct LineupSetAck : Network::TcpAck {
    FIELDS_AFTER(Network::TcpAck)
};

// Saves one line-up (its type, the card of each position slot and the batting order).
struct LineupSet : Network::TcpRepeatableInvoke<LineupSetAck> {
    std::shared_ptr<pd_Lineup> lineup;
    FIELDS_AFTER(Network::ITcpInvoke, lineup)
};

struct LineupSelectAck : Network::TcpAck {
    FIELDS_AFTER(Network::TcpAck)
};

// Makes a line-up the active one.
struct LineupSelect : Network::TcpRepeatableInvoke<LineupSelectAck> {
    eLineupType lineup_idn{};
    FIELDS_AFTER(Network::ITcpInvoke, lineup_idn)
};

struct PlayerLevelUpAck : Network::TcpAck {
    std::vector<std::shared_ptr<pd_Goods>> result_goods;
    std::shared_ptr<pd_PlayerInfo> result_player;
    int32_t user_level{}, user_exp{};
    FIELDS_AFTER(Network::TcpAck, result_goods, result_player, user_level, user_exp)
};

// Levels one card up from the level it has now.
struct PlayerLevelUp : Network::TcpInvoke<PlayerLevelUpAck> {
    int64_t player_seq{};
    int32_t player_idn{};
    int16_t player_now_level{};
    FIELDS_AFTER(Network::ITcpInvoke, player_seq, player_idn, player_now_level)
};

struct PlayerShardSaveAck : Network::TcpAck {
    int64_t player_seq{};
    std::vector<std::shared_ptr<pd_Goods>> result_goods;
    int64_t save_shard{}, confirm_add_shard{};
    FIELDS_AFTER(Network::TcpAck, player_seq, result_goods, save_shard, confirm_add_shard)
};

// Converts a card's surplus copies into shards before a level-up.
struct PlayerShardSave : Network::TcpInvoke<PlayerShardSaveAck> {
    int64_t player_seq{};
    FIELDS_AFTER(Network::ITcpInvoke, player_seq)
};

struct RequestPlayerRecordAck : Network::TcpAck {
    OrderedMap<eReadRecordToBatter, std::string> batter_record;
    OrderedMap<eReadRecordToPitcher, std::string> pitcher_record;
    FIELDS_AFTER(Network::TcpAck, batter_record, pitcher_record)
};

// Asks for one card's season record (batting, and pitching when include_pitcher).
struct RequestPlayerRecord : Network::TcpRepeatableInvoke<RequestPlayerRecordAck> {
    int64_t player_seq{};
    bool include_pitcher{};
    FIELDS_AFTER(Network::ITcpInvoke, player_seq, include_pitcher)
};

struct UserNicknameChangeAck : Network::TcpAck {
    int32_t error_code{};
    std::vector<std::shared_ptr<pd_Goods>> result_goods;
    FIELDS_AFTER(Network::TcpAck, error_code, result_goods)
};

// Changes the nickname, paying with currency when cash_change is true.
struct UserNicknameChange : Network::TcpInvoke<UserNicknameChangeAck> {
    bool cash_change{};
    std::string change_nickname;
    FIELDS_AFTER(Network::ITcpInvoke, cash_change, change_nickname)
};

struct UserIconChangeAck : Network::TcpAck {
    FIELDS_AFTER(Network::TcpAck)
};

// Sets the profile icon.
struct UserIconChange : Network::TcpRepeatableInvoke<UserIconChangeAck> {
    int32_t icon_idn{};
    FIELDS_AFTER(Network::ITcpInvoke, icon_idn)
};

struct UserFrameChangeAck : Network::TcpAck {
    FIELDS_AFTER(Network::TcpAck)
};

// Sets the profile frame.
struct UserFrameChange : Network::TcpRepeatableInvoke<UserFrameChangeAck> {
    int32_t frame_idn{};
    FIELDS_AFTER(Network::ITcpInvoke, frame_idn)
};

struct UserUniformChangeAck : Network::TcpAck {
    FIELDS_AFTER(Network::TcpAck)
};

// Equips a team uniform.
struct UserUniformChange : Network::TcpInvoke<UserUniformChangeAck> {
    int32_t uniform_idn{};
    FIELDS_AFTER(Network::ITcpInvoke, uniform_idn)
};

struct UserAppearanceUnlockAck : Network::TcpAck {
    std::vector<std::shared_ptr<pd_Goods>> res_goods;
    FIELDS_AFTER(Network::TcpAck, res_goods)
};

// Buys an appearance item (uniform, icon, frame, emoji) with currency.
struct UserAppearanceUnlock : Network::TcpInvoke<UserAppearanceUnlockAck> {
    pe_ItemType appearance_type{};
    int32_t appearance_idn{};
    FIELDS_AFTER(Network::ITcpInvoke, appearance_type, appearance_idn)
};

struct UserLevelUpAck : Network::TcpAck {
    int32_t user_level{}, user_exp{};
    FIELDS_AFTER(Network::TcpAck, user_level, user_exp)
};

// Raises the user level when the lobby finds enough experience.
struct UserLevelUp : Network::TcpInvoke<UserLevelUpAck> {
    FIELDS_AFTER(Network::ITcpInvoke)
};

struct UserLevelRewardGetAck : Network::TcpAck {
    std::shared_ptr<pd_GetItemResult> result;
    FIELDS_AFTER(Network::TcpAck, result)
};

// Takes a user-level reward (from the growth-fund reward cards).
struct UserLevelRewardGet : Network::TcpRepeatableInvoke<UserLevelRewardGetAck> {
    int32_t reward_idn{};
    FIELDS_AFTER(Network::ITcpInvoke, reward_idn)
};

struct EmojiSetAck : Network::TcpAck {
    FIELDS_AFTER(Network::TcpAck)
};

// Saves the equipped emoji ids in slot order.
struct EmojiSet : Network::TcpRepeatableInvoke<EmojiSetAck> {
    std::optional<std::vector<int32_t>> equip_emoji;  // an empty list travels, none is left out
    FIELDS_AFTER(Network::ITcpInvoke, equip_emoji)
};

}  // namespace Tcp::Session::Game
