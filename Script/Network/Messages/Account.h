#pragma once

// Requests about the account, its settings and the developer console.

#include "Script/Game.h"
#include "Script/Records/Enums.h"
#include "Script/Records/Message.h"

namespace PacketData {
struct pd_AchievementCount;
struct pd_AchievementRewardedData;
struct pd_Appearance;
struct pd_BanWord;
struct pd_CheatCategoryInfo;
struct pd_CheatParamInfo;
struct pd_EmojiData;
struct pd_Goods;
struct pd_PlatformAccount;
struct pd_PlayerInfo;
struct pd_QuestData;
struct pd_RefreaschInfo;
struct pd_SeasonPassNewRewardInfo;
struct pd_ShopCategoryInfo;
struct pd_ShopItemInfo;
struct pd_ShopPackageItemInfo;
struct pd_UniformInfo;
struct pd_UserInfo;
}  // namespace PacketData

namespace Tcp::Session::Game {

using namespace PacketData;

struct AccountDeleteAck : Network::TcpAck {
    DateTime deleted_at;
    bool request_success{};
    std::vector<LoginPlatform> exist_platforms;
    FIELDS_AFTER(Network::TcpAck, deleted_at, request_success, exist_platforms)
};

// Asks to delete the account (from the account-deletion popup).
struct AccountDelete : Network::TcpInvoke<AccountDeleteAck> {
    FIELDS_AFTER(Network::ITcpInvoke)
};

struct AccountScheduledDeletionAck : Network::TcpAck {
    FIELDS_AFTER(Network::TcpAck)
};

struct AccountScheduledDeletion : Network::TcpInvoke<AccountScheduledDeletionAck> {
    FIELDS_AFTER(Network::ITcpInvoke)
};

struct EulaConfirmAck : Network::TcpAck {
    FIELDS_AFTER(Network::TcpAck)
};

// Records that the user accepted the terms.
struct EulaConfirm : Network::TcpInvoke<EulaConfirmAck> {
    FIELDS_AFTER(Network::ITcpInvoke)
};

struct FacebookConfirmAck : Network::TcpAck {
    bool get_reward{};
    FIELDS_AFTER(Network::TcpAck, get_reward)
};

// Confirms the social-network notice shown in the lobby.
struct FacebookConfirm : Network::TcpInvoke<FacebookConfirmAck> {
    FIELDS_AFTER(Network::ITcpInvoke)
};

struct FacebookConnectCompleteAck : Network::TcpAck {
    FIELDS_AFTER(Network::TcpAck)
};

// Reports a finished social-network link with the name to use.
struct FacebookConnectComplete : Network::TcpRepeatableInvoke<FacebookConnectCompleteAck> {
    std::string nickname;
    FIELDS_AFTER(Network::ITcpInvoke, nickname)
};

struct PlatformAccountSelectAck : Network::TcpAck {
    FIELDS_AFTER(Network::TcpAck)
};

// Chooses which account to keep for a platform id that two accounts claim (account choice popup).
struct PlatformAccountSelect : Network::TcpInvoke<PlatformAccountSelectAck> {
    LoginPlatform platform{};
    std::string platform_id;
    int64_t account_idx{};
    FIELDS_AFTER(Network::ITcpInvoke, platform, platform_id, account_idx)
};

struct PlatformRegistAck : Network::TcpAck {
    pe_PlatformResult result{};
    std::shared_ptr<pd_PlatformAccount> account;
    bool get_reward{};
    FIELDS_AFTER(Network::TcpAck, result, account, get_reward)
};

// Links a sign-in platform (social network or store account) to the account.
struct PlatformRegist : Network::TcpRepeatableInvoke<PlatformRegistAck> {
    LoginPlatform platform{};
    std::string platform_id, bundle_identifier, device_info, advertising_id;
    FIELDS_AFTER(Network::ITcpInvoke, platform, platform_id, bundle_identifier, device_info, advertising_id)
};

struct PlatformRevokeAck : Network::TcpAck {
    std::string now_nickname;
    int32_t now_icon_idn{};
    FIELDS_AFTER(Network::TcpAck, now_nickname, now_icon_idn)
};

// Unlinks a sign-in platform.
struct PlatformRevoke : Network::TcpRepeatableInvoke<PlatformRevokeAck> {
    LoginPlatform platform{};
    std::string platform_id;
    FIELDS_AFTER(Network::ITcpInvoke, platform, platform_id)
};

struct ClientTimeOutUpdateAck : Network::TcpAck {
    TimeSpan client_timeout;
    FIELDS_AFTER(Network::TcpAck, client_timeout)
};

// Sent before a rewarded advertisement is shown so that the server does not drop the session while it plays.
struct ClientTimeOutUpdate : Network::TcpInvoke<ClientTimeOutUpdateAck> {
    double change_timeout{};
    FIELDS_AFTER(Network::ITcpInvoke, change_timeout)
};

struct ClientTimeOutResetAck : Network::TcpAck {
    TimeSpan client_timeout;
    FIELDS_AFTER(Network::TcpAck, client_timeout)
};

// Sent after the advertisement to restore the normal time-out.
struct ClientTimeOutReset : Network::TcpInvoke<ClientTimeOutResetAck> {
    FIELDS_AFTER(Network::ITcpInvoke)
};

struct RefreshAck : Network::TcpAck {
    std::shared_ptr<pd_UserInfo> user_info;
    std::vector<std::shared_ptr<pd_Goods>> goods;
    std::vector<std::shared_ptr<pd_PlayerInfo>> players;
    std::vector<std::shared_ptr<pd_Appearance>> appearance_info;
    std::shared_ptr<pd_QuestData> quest_info;
    DateTime questslot_add_at;
    std::shared_ptr<pd_EmojiData> emoji_info;
    std::vector<std::shared_ptr<pd_AchievementRewardedData>> reward_data;
    std::vector<std::shared_ptr<pd_AchievementCount>> count;
    FIELDS_AFTER(Network::TcpAck, user_info, goods, players, appearance_info, quest_info, questslot_add_at, emoji_info,
                 reward_data, count)
};

// Asks for fresh copies of the listed kinds of user data.
struct Refresh : Network::TcpRepeatableInvoke<RefreshAck> {
    std::vector<std::shared_ptr<pd_RefreaschInfo>> info;
    FIELDS_AFTER(Network::ITcpInvoke, info)
};

struct RefreshDataAck : Network::TcpAck {
    std::vector<std::shared_ptr<pd_UniformInfo>> uniform_info;
    std::vector<std::shared_ptr<pd_SeasonPassNewRewardInfo>> season_pass_Info;
    std::vector<std::shared_ptr<pd_ShopCategoryInfo>> shop_category_info;
    std::vector<std::shared_ptr<pd_ShopItemInfo>> shop_item_info;
    std::vector<std::shared_ptr<pd_BanWord>> ban_words;
    FIELDS_AFTER(Network::TcpAck, uniform_info, season_pass_Info, shop_category_info, shop_item_info, ban_words)
};

// Asks again for one server-side table named in a login or resumption answer's refresh_info.
struct RefreshData : Network::TcpInvoke<RefreshDataAck> {
    eRefreshData info{};
    FIELDS_AFTER(Network::ITcpInvoke, info)
};

struct DynamicParametersGetAck : Network::TcpAck {
    eDynamicParameters dynamic_parameters{};
    FIELDS_AFTER(Network::TcpAck, dynamic_parameters)
};

// Asks for the server's switchable parameters before the quest screen opens.
struct DynamicParametersGet : Network::TcpRepeatableInvoke<DynamicParametersGetAck> {
    FIELDS_AFTER(Network::ITcpInvoke)
};

struct TutorialProgressUpdateAck : Network::TcpAck {
    FIELDS_AFTER(Network::TcpAck)
};

// Stores the tutorial step reached (sent by the tutorial match's end and the lobby tutorial's steps and skip).
struct TutorialProgressUpdate : Network::TcpInvoke<TutorialProgressUpdateAck> {
    int32_t tutorial_progress{};
    FIELDS_AFTER(Network::ITcpInvoke, tutorial_progress)
};

struct ADEventGetAck : Network::TcpAck {
    bool is_exists{};
    FIELDS_AFTER(Network::TcpAck, is_exists)
};

// Asks whether an advertising event of the type is running.
struct ADEventGet : Network::TcpInvoke<ADEventGetAck> {
    eADEventType type{};
    FIELDS_AFTER(Network::ITcpInvoke, type)
};

struct ADEventUpdateAck : Network::TcpAck {
    FIELDS_AFTER(Network::TcpAck)
};

struct ADEventUpdate : Network::TcpInvoke<ADEventUpdateAck> {
    eADEventType type{};
    FIELDS_AFTER(Network::ITcpInvoke, type)
};

struct RequestCheatInfoAck : Network::TcpAck {
    std::vector<std::shared_ptr<pd_CheatCategoryInfo>> cheats;
    FIELDS_AFTER(Network::TcpAck, cheats)
};

// Asks for the tree of server commands that the page shows (categories, commands, parameters).
struct RequestCheatInfo : Network::TcpInvoke<RequestCheatInfoAck> {
    FIELDS_AFTER(Network::ITcpInvoke)
};

struct RequestCheatParamInfoAck : Network::TcpAck {
    std::vector<std::shared_ptr<pd_CheatParamInfo>> param_list;
    FIELDS_AFTER(Network::TcpAck, param_list)
};

// Asks for the choices of the next parameter of a command.
struct RequestCheatParamInfo : Network::TcpInvoke<RequestCheatParamInfoAck> {
    std::vector<std::string> executes;
    FIELDS_AFTER(Network::ITcpInvoke, executes)
};

struct CheatAck : Network::TcpAck {
    bool success{};
    std::string error;
    FIELDS_AFTER(Network::TcpAck, success, error)
};

// Runs a server command.
struct Cheat : Network::TcpInvoke<CheatAck> {
    std::vector<std::string> executes;
    FIELDS_AFTER(Network::ITcpInvoke, executes)
};

struct AlertErrorExceptionAck : Network::TcpAck {
    FIELDS_AFTER(Network::TcpAck)
};

// Asks the server to fail with the given error code so that the error popups can be tried.
struct AlertErrorException : Network::TcpInvoke<RequestCheatInfoAck> {
    Network::PacketErrorCode error_code{};
    FIELDS_AFTER(Network::ITcpInvoke, error_code)
};

// Reports an item of another user (from the user-report popup).
struct C2S_ReportNotice : Network::TcpC2S {
    eReportType report_type{};
    int64_t idx_value{};
    FIELDS_AFTER(Network::TcpC2S, report_type, idx_value)
};

// The new list of active shop packages.
struct S2C_Notify : Network::TcpS2C {
    std::vector<std::shared_ptr<pd_ShopPackageItemInfo>> activate_package;
    FIELDS_AFTER(Network::TcpS2C, activate_package)
};

}  // namespace Tcp::Session::Game
