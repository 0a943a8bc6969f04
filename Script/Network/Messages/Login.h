#pragma once

// Finding, opening and resuming the session with the game server.

#include "Script/Game.h"
#include "Script/Records/Enums.h"
#include "Script/Records/Message.h"

namespace PacketData {
struct ServerConnectInfo;
struct pd_Appearance;
struct pd_AttendanceReward;
struct pd_BanInfo;
struct pd_BundlePackageData;
struct pd_CharacterPackageInfo;
struct pd_ChestBoost;
struct pd_CustomPackageData;
struct pd_DailyShopInfo;
struct pd_EmojiData;
struct pd_EventMode;
struct pd_EventPackage;
struct pd_EventPromotion;
struct pd_EventPromotionData;
struct pd_EventPromotionQuestData;
struct pd_GameConfigData;
struct pd_Goods;
struct pd_Lineup;
struct pd_MatchInfo;
struct pd_NewPlayerCard;
struct pd_OutGameAdsInfo;
struct pd_PiggyBankInfo;
struct pd_PlatformData;
struct pd_PlayerGlobalSkill;
struct pd_PlayerInfo;
struct pd_PlayerLevelBoosting;
struct pd_QuestData;
struct pd_QuestSlot;
struct pd_ResalePromotion;
struct pd_RewardSlot;
struct pd_SeasonChangeInfo;
struct pd_SeasonPassData;
struct pd_ServerInfo;
struct pd_ShopPackageItemInfo;
struct pd_ShopPromotion;
struct pd_UserInfo;
struct pd_VexorLeague;
struct pd_WorldClassRewardResult;
}  // namespace PacketData

namespace ApiPacket {

// Asked before login where to connect to.
struct ApiState : Record {
    std::string Service;          // the service kind the client was built for (the session's ServiceType)
    int32_t APIVersion{};         // version of this request format
    std::string BundleVersion;    // the application's version text
    std::string RuntimePlatform;  // the name of the platform the client runs on
    FIELDS(Service, APIVersion, BundleVersion, RuntimePlatform)
};

struct ApiStateAck : Record {
    bool IsMaintenance{};  // the game server is in maintenance
    bool IsForwarding{};
    bool NeedUpdate{};      // this client version must be updated
    std::string ServerURL;  // address of the game server to connect to
    bool PacketEncrypt{};   // switches the message body cipher on for the game connection
    DateTime ServerCurrentTime;
    DateTime MaintenanceStartDate;  // start of the announced maintenance window (converted to local time)
    DateTime MaintenanceEndDate;    // end of the announced maintenance window (converted to local time)
    FIELDS(IsMaintenance, IsForwarding, NeedUpdate, ServerURL, PacketEncrypt, ServerCurrentTime, MaintenanceStartDate,
           MaintenanceEndDate)
};

}  // namespace ApiPacket

namespace Tcp::Session::Game {

using namespace PacketData;

// What the client tells about itself and its device.
struct LoginInfo : Record {
    std::string advertising_id;     // the device's advertising identifier as the maker's SDK reports it
    std::string bundle_identifier;  // the application's package identifier
    std::string bundle_version;     // the application's version text
    std::string runtime_platform;   // the name of the platform the client runs on
    std::string system_language;    // the name of the device's system language
    std::string game_language;      // the name of the language the game shows (the localisation's current language)
    std::string timezone;           // the identifier of the device's local time zone
    FIELDS(advertising_id, bundle_identifier, bundle_version, runtime_platform, system_language, game_language,
           timezone)
};

// The whole state of the account.
struct ConnectAck : Network::TcpAck {
    int64_t account_idx{};         // the account's index
    int64_t access_token{};        // the session token (a number)
    bool is_debugging{};           // the server's debugging flag
    int64_t session_duration{};    // play-session length handed to the account model's session timer
    NicknameType nickname_type{};  // whether the nickname is the default one, was changed, or must be changed
    std::shared_ptr<ServerConnectInfo> pvp_server_connect_info;
    std::vector<std::shared_ptr<pd_GameConfigData>> GameConfigData;  // the server settings as name/value pairs
    eOffClientLibs off_client_libs{};                   // bit set of client features the server switches off
    std::vector<std::shared_ptr<pd_Goods>> goods_info;  // the account's currencies and their amounts
    std::vector<std::shared_ptr<pd_PlatformData>> activated_platform;
    std::shared_ptr<pd_RewardSlot> reward_slot;           // the reward-chest slots
    std::vector<std::shared_ptr<pd_PlayerInfo>> players;  // the owned player cards
    std::vector<std::shared_ptr<pd_Lineup>> lineup;       // the saved line-ups
    std::shared_ptr<pd_UserInfo> user_info;    // the account state (nickname, level, progress, equipped items)
    std::shared_ptr<pd_MatchInfo> match_info;  // the ranked-match state (season, points)
    DateTime scorechest_add_at;                // time at which the next score chest is added
    std::vector<std::shared_ptr<pd_Appearance>> appearance_info;  // the owned appearance items
    std::vector<std::shared_ptr<pd_ShopPackageItemInfo>> package_infos;
    std::shared_ptr<pd_DailyShopInfo> daily_shop_infos;
    std::vector<std::shared_ptr<pd_ShopPromotion>> promotion_infos;
    std::shared_ptr<pd_OutGameAdsInfo> out_game_ads_infos;   // progress of the rewarded-ad ladder outside matches
    std::shared_ptr<pd_QuestData> quest_info;                // the quest slots and quest reward chest
    DateTime questslot_add_at;                               // time at which the next quest slot is added
    std::shared_ptr<pd_SeasonPassData> seasonpass_new_info;  // the season-pass progress
    DateTime seasonpass_started_at;                          // start of the current season pass
    DateTime seasonpass_end_at;                              // end of the current season pass
    DateTime ServerTime;                                     // the server's time when it answered
    bool is_signup{};                                        // this login created the account (reported to analytics)
    bool is_new_user{};
    int32_t from_created_day{};                        // days since the account was created (reported to analytics)
    GiftNotiType is_gift_notify{};                     // what the gift-box badge shows
    int64_t favorite_player_seq{};                     // sequence number of the favourite card
    bool is_achievement_notify{};                      // an achievement reward waits (badge)
    OrderedMap<std::string, std::string> system_flag;  // named server switches, text to text
    std::shared_ptr<pd_SeasonChangeInfo> season_change_info;            // result of a season rollover to show at login
    std::shared_ptr<pd_CharacterPackageInfo> character_package;         // character package offers
    std::vector<std::shared_ptr<pd_EventPackage>> event_package;        // event package offers
    int32_t promotion_idn{};                                            // index of the current shop promotion
    ePromotionState promotion_state{};                                  // how the current shop promotion is shown
    DateTime promotion_start_at;                                        // start of the current shop promotion
    DateTime promotion_end_at;                                          // end of the current shop promotion
    std::vector<std::shared_ptr<pd_ResalePromotion>> resale_promotion;  // re-sale promotions
    std::shared_ptr<pd_EmojiData> emoji_info;                           // owned and equipped emoji
    std::vector<std::shared_ptr<pd_ServerInfo>> pvp_server_list;
    std::shared_ptr<pd_BanInfo> ban_info;       // ban state and its message
    std::vector<eRefreshData> refresh_info;     // server tables that changed
    std::vector<int32_t> trophy_rewarded_list;  // trophy-road rewards already taken
    bool is_eula_confirm{};                     // the terms were accepted
    bool facebook_confirm{};                    // the social-network notice was confirmed
    std::string service_type;                   // service label reported to analytics
    std::vector<int32_t> level_rewarded_list;   // user-level rewards already taken
    std::shared_ptr<pd_ChestBoost> boost_info;
    std::vector<std::shared_ptr<pd_PlayerGlobalSkill>> global_skill_data;
    std::shared_ptr<pd_EventPromotion> event_promotion_info;
    std::shared_ptr<pd_EventPromotionData> event_promotion_data;  // the user's progress in it
    std::vector<std::shared_ptr<pd_EventPromotionQuestData>> event_promotion_quest_data;
    std::vector<std::shared_ptr<pd_EventMode>> event_mode_schedule;
    std::vector<int32_t> linkedpromotion_active_list;  // indexes of the active linked promotions
    std::shared_ptr<pd_PiggyBankInfo> piggybank_info;
    std::shared_ptr<pd_VexorLeague> vexorleague_data;
    std::vector<std::shared_ptr<pd_BundlePackageData>> bp_data;
    std::vector<std::shared_ptr<pd_NewPlayerCard>> new_player_card_schedule;  // new player cards on schedule
    std::vector<std::shared_ptr<pd_PlayerLevelBoosting>> player_level_boosting_schedule;
    int32_t trophyboost_count{};    // trophy boosts used
    int64_t wc_my_rank{};           // own world-ranking rank
    int64_t wc_prev_season_rank{};  // own rank in the previous world-ranking season
    int32_t wc_prev_reward{};       // reward of the previous world-ranking season
    std::shared_ptr<pd_WorldClassRewardResult> wc_seasonchange_reward;
    bool account_deleted_reserve{};  // deletion of the account is scheduled
    DateTime account_deleted_at;     // when the scheduled deletion takes effect
    std::shared_ptr<pd_AttendanceReward> attendance_reward;
    std::vector<std::shared_ptr<pd_CustomPackageData>> custom_package_data;  // custom packages and their rewards
    DateTime join_date;                                                      // when the account was created
    DateTime first_purchase_date;
    FIELDS_AFTER(Network::TcpAck, account_idx, access_token, is_debugging, session_duration, nickname_type,
                 pvp_server_connect_info, GameConfigData, off_client_libs, goods_info, activated_platform, reward_slot,
                 players, lineup, user_info, match_info, scorechest_add_at, appearance_info, package_infos,
                 daily_shop_infos, promotion_infos, out_game_ads_infos, quest_info, questslot_add_at,
                 seasonpass_new_info, seasonpass_started_at, seasonpass_end_at, ServerTime, is_signup, is_new_user,
                 from_created_day, is_gift_notify, favorite_player_seq, is_achievement_notify, system_flag,
                 season_change_info, character_package, event_package, promotion_idn, promotion_state,
                 promotion_start_at, promotion_end_at, resale_promotion, emoji_info, pvp_server_list, ban_info,
                 refresh_info, trophy_rewarded_list, is_eula_confirm, facebook_confirm, service_type,
                 level_rewarded_list, boost_info, global_skill_data, event_promotion_info, event_promotion_data,
                 event_promotion_quest_data, event_mode_schedule, linkedpromotion_active_list, piggybank_info,
                 vexorleague_data, bp_data, new_player_card_schedule, player_level_boosting_schedule, trophyboost_count,
                 wc_my_rank, wc_prev_season_rank, wc_prev_reward, wc_seasonchange_reward, account_deleted_reserve,
                 account_deleted_at, attendance_reward, custom_package_data, join_date, first_purchase_date)
};

// The first request of a session.
struct Connect : Network::TcpInvoke<ConnectAck> {
    LoginPlatform platform{};  // the platform through which the user signed in
    std::string platform_id;
    std::string lumo_platform_id;           // the user's id in the maker's SDK
    std::string lumo_access_token;          // the access token that the maker's SDK returned at sign-in
    std::shared_ptr<LoginInfo> login_info;  // client and device facts
    std::string device_info;                // a JSON text describing the device
    bool is_debugging{};                    // the connection's debugging flag
    FIELDS_AFTER(Network::ITcpInvoke, platform, platform_id, lumo_platform_id, lumo_access_token, login_info,
                 device_info, is_debugging)
};

// What may have changed while the connection was down.
struct ReconnectAck : Network::TcpAck {
    int64_t session_duration{};
    std::vector<std::shared_ptr<pd_GameConfigData>> GameConfigData;  // the server settings
    eOffClientLibs off_client_libs{};
    std::shared_ptr<pd_MatchInfo> match_info;  // the ranked-match state (season, points)
    int32_t total_play_count{};                // matches played (replaces the account state's value)
    bool is_play_started{};                    // the account has started playing (replaces the account state's value)
    bool matching{};                           // the account is still waiting in matchmaking
    int64_t favorite_player_seq{};             // sequence number of the favourite card
    int32_t scorechest_count{};                // score chests held (replaces the account state's value)
    int32_t scorechest_point{};                // score-chest points (replaces the account state's value)
    DateTime scorechest_updated_at;            // last change of the score chest (replaces the account state's value)
    DateTime scorechest_add_at;                // time at which the next score chest is added
    DateTime ServerTime;                       // the server's time when it answered
    DateTime MaintenanceStartDate;             // start of the announced maintenance window
    DateTime MaintenanceEndDate;               // end of the announced maintenance window
    bool is_new_user{};
    int32_t from_created_day{};
    GiftNotiType is_gift_notify{};                        // what the gift-box badge shows
    std::vector<std::shared_ptr<pd_Goods>> goods_info;    // the account's currencies and their amounts
    std::shared_ptr<pd_RewardSlot> reward_slot;           // the reward-chest slots
    std::vector<std::shared_ptr<pd_PlayerInfo>> players;  // the owned player cards
    std::vector<std::shared_ptr<pd_QuestSlot>> quest_slots;
    DateTime questslot_add_at;  // time at which the next quest slot is added
    std::vector<std::shared_ptr<pd_ShopPackageItemInfo>> package_infos;
    std::shared_ptr<pd_SeasonPassData> seasonpass_new_info;       // the season-pass progress
    DateTime seasonpass_started_at;                               // start of the current season pass
    DateTime seasonpass_end_at;                                   // end of the current season pass
    std::shared_ptr<pd_OutGameAdsInfo> out_game_ads_infos;        // progress of the rewarded-ad ladder outside matches
    bool is_achievement_notify{};                                 // an achievement reward waits (badge)
    OrderedMap<std::string, std::string> system_flag;             // named server switches, text to text
    std::shared_ptr<pd_SeasonChangeInfo> season_change_info;      // result of a season rollover to show at login
    std::shared_ptr<pd_CharacterPackageInfo> character_package;   // character package offers
    std::vector<std::shared_ptr<pd_EventPackage>> event_package;  // event package offers
    std::vector<std::shared_ptr<pd_ServerInfo>> pvp_server_list;
    std::shared_ptr<pd_BanInfo> ban_info;                               // ban state and its message
    ePromotionState promotion_state{};                                  // how the current shop promotion is shown
    int32_t promotion_idn{};                                            // index of the current shop promotion
    DateTime promotion_start_at;                                        // start of the current shop promotion
    DateTime promotion_end_at;                                          // end of the current shop promotion
    std::vector<std::shared_ptr<pd_ResalePromotion>> resale_promotion;  // re-sale promotions
    std::vector<eRefreshData> refresh_info;                             // server tables that changed
    std::string service_type;
    std::shared_ptr<pd_ChestBoost> boost_info;
    std::vector<std::shared_ptr<pd_PlayerGlobalSkill>> global_skill_data;
    std::shared_ptr<pd_EventPromotion> event_promotion_info;
    std::shared_ptr<pd_EventPromotionData> event_promotion_data;  // the user's progress in it
    std::vector<std::shared_ptr<pd_EventPromotionQuestData>> event_promotion_quest_data;
    std::vector<int32_t> linkedpromotion_active_list;  // indexes of the active linked promotions
    std::shared_ptr<pd_VexorLeague> vexorleague_data;
    std::shared_ptr<pd_PiggyBankInfo> piggybank_info;
    std::vector<std::shared_ptr<pd_BundlePackageData>> bp_data;
    int32_t trophyboost_count{};    // trophy boosts used
    int64_t wc_my_rank{};           // own world-ranking rank
    int64_t wc_prev_season_rank{};  // own rank in the previous world-ranking season
    int32_t wc_prev_reward{};       // reward of the previous world-ranking season
    std::shared_ptr<pd_WorldClassRewardResult> wc_seasonchange_reward;
    std::vector<std::shared_ptr<pd_Appearance>> appearance_data;  // the owned appearance items
    int32_t equip_frame_idn{};  // the equipped profile frame (replaces the account state's value)
    std::shared_ptr<pd_AttendanceReward> attendance_reward;
    bool is_moderated_image{};  // the profile image is under moderation (replaces the account state's value)
    std::vector<std::shared_ptr<pd_CustomPackageData>> custom_package_data;
    std::vector<std::shared_ptr<pd_NewPlayerCard>> new_player_card_schedule;  // new player cards on schedule
    std::vector<std::shared_ptr<pd_PlayerLevelBoosting>> player_level_boosting_schedule;
    std::vector<std::shared_ptr<pd_EventMode>> event_mode_schedule;
    FIELDS_AFTER(Network::TcpAck, session_duration, GameConfigData, off_client_libs, match_info, total_play_count,
                 is_play_started, matching, favorite_player_seq, scorechest_count, scorechest_point,
                 scorechest_updated_at, scorechest_add_at, ServerTime, MaintenanceStartDate, MaintenanceEndDate,
                 is_new_user, from_created_day, is_gift_notify, goods_info, reward_slot, players, quest_slots,
                 questslot_add_at, package_infos, seasonpass_new_info, seasonpass_started_at, seasonpass_end_at,
                 out_game_ads_infos, is_achievement_notify, system_flag, season_change_info, character_package,
                 event_package, pvp_server_list, ban_info, promotion_state, promotion_idn, promotion_start_at,
                 promotion_end_at, resale_promotion, refresh_info, service_type, boost_info, global_skill_data,
                 event_promotion_info, event_promotion_data, event_promotion_quest_data, linkedpromotion_active_list,
                 vexorleague_data, piggybank_info, bp_data, trophyboost_count, wc_my_rank, wc_prev_season_rank,
                 wc_prev_reward, wc_seasonchange_reward, appearance_data, equip_frame_idn, attendance_reward,
                 is_moderated_image, custom_package_data, new_player_card_schedule, player_level_boosting_schedule,
                 event_mode_schedule)
};

// Resumes the session after a lost connection.
struct Reconnect : Network::TcpInvoke<ReconnectAck> {
    int64_t account_idx{};                  // the connection's session key (the account_idx of the login answer)
    int64_t access_token{};                 // the connection's session token (the access_token of the login answer)
    std::shared_ptr<LoginInfo> login_info;  // fresh client and device facts
    bool manual_reconnect{};                // true when the player asked for the reconnection (an action waits for it)
    bool is_debugging{};                    // the connection's debugging flag
    std::shared_ptr<pd_SeasonChangeInfo> season_change_info;  // not filled by the client
    FIELDS_AFTER(Network::ITcpInvoke, account_idx, access_token, login_info, manual_reconnect, is_debugging,
                 season_change_info)
};

// The server has made a PvP match.
struct S2C_EnterGame : Network::TcpS2C {
    std::shared_ptr<ServerConnectInfo> pvp_server_connect_info;
    FIELDS_AFTER(Network::TcpS2C, pvp_server_connect_info)
};

// The server's counterpart of C2S_Delay.
struct S2C_Delay : Network::TcpS2C {
    bool delay{};
    FIELDS_AFTER(Network::TcpS2C, delay)
};

// True when the application goes to the background, false when it comes back.
struct C2S_Delay : Network::TcpC2S, Network::ITcpSendDelay {
    bool delay{};
    FIELDS_AFTER(Network::TcpC2S, delay)
};

}  // namespace Tcp::Session::Game

namespace Tcp::Session::Common {

using namespace PacketData;

// The server closes the session for the given reason.
struct Disconnect : Network::TcpS2C {
    pe_DisconnectType type{};
    FIELDS_AFTER(Network::TcpS2C, type)
};

}  // namespace Tcp::Session::Common
