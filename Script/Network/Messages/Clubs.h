#pragma once

// Requests about clubs.

#include "Script/Game.h"
#include "Script/Records/Enums.h"
#include "Script/Records/Message.h"
#include "Script/Records/eLocation.h"

namespace PacketData {
struct pd_AnyMember;
struct pd_Club;
struct pd_ClubDailyDonateCount;
struct pd_ClubInfo;
struct pd_ClubInfoBase;
struct pd_ClubMember;
struct pd_ClubNoti;
struct pd_ClubOfflineReceived;
struct pd_ClubStats;
struct pd_Goods;
struct pd_RequestUser;
}  // namespace PacketData

namespace Tcp::Session::Game {

using namespace PacketData;

struct ClubActiveAck : Network::TcpAck {
    FIELDS_AFTER(Network::TcpAck)
};

// Switches the club feature on for the user when the club introduction is shown.
struct ClubActive : Network::TcpRepeatableInvoke<ClubActiveAck> {
    FIELDS_AFTER(Network::ITcpInvoke)
};

struct ClubLobbyAck : Network::TcpAck {
    int64_t club_idx{};
    DateTime reset_request_cards_at;
    std::shared_ptr<pd_ClubDailyDonateCount> daily_donate_count;
    DateTime reset_donate_cards_at;
    std::vector<std::shared_ptr<pd_RequestUser>> join_request_users;
    std::vector<std::shared_ptr<pd_Club>> invite, join_reqest;
    int32_t create_cooldown{};
    std::shared_ptr<pd_ClubNoti> noti;
    std::shared_ptr<pd_ClubOfflineReceived> receive_info;
    bool is_weeklyend_event{};
    FIELDS_AFTER(Network::TcpAck, club_idx, reset_request_cards_at, daily_donate_count, reset_donate_cards_at,
                 join_request_users, invite, join_reqest, create_cooldown, noti, receive_info, is_weeklyend_event)
};

// Asks for the user's club state.
struct ClubLobby : Network::TcpInvoke<ClubLobbyAck> {
    FIELDS_AFTER(Network::ITcpInvoke)
};

struct ClubCreateAck : Network::TcpAck {
    int32_t create_cooldown{};
    int64_t club_idx{};
    FIELDS_AFTER(Network::TcpAck, create_cooldown, club_idx)
};

// Creates a club from the settings record.
struct ClubCreate : Network::TcpInvoke<ClubCreateAck> {
    std::shared_ptr<pd_ClubInfo> club_info;
    FIELDS_AFTER(Network::ITcpInvoke, club_info)
};

struct ClubSettingsAck : Network::TcpAck {
    FIELDS_AFTER(Network::TcpAck)
};

// Changes a club's description, region, emblem, required points and admission type.
struct ClubSettings : Network::TcpInvoke<ClubSettingsAck> {
    int64_t club_idx{};
    std::string desc;
    eLocation location{};
    eClubLogo logo{};
    int32_t required_elo{};
    eClubType type{};
    FIELDS_AFTER(Network::ITcpInvoke, club_idx, desc, location, logo, required_elo, type)
};

struct ClubInfoAck : Network::TcpAck {
    std::shared_ptr<pd_ClubInfoBase> club_info;
    std::vector<std::shared_ptr<pd_ClubMember>> members;
    FIELDS_AFTER(Network::TcpAck, club_info, members)
};

struct ClubInfo : Network::TcpInvoke<ClubInfoAck> {
    int64_t club_idx{};
    FIELDS_AFTER(Network::ITcpInvoke, club_idx)
};

struct ClubInfoRequestAck : Network::TcpAck {
    std::shared_ptr<pd_Club> club_info;
    std::shared_ptr<pd_ClubStats> club_stats;
    FIELDS_AFTER(Network::TcpAck, club_info, club_stats)
};

// Asks for another club's details and statistics (from club-league screens).
struct ClubInfoRequest : Network::TcpRepeatableInvoke<ClubInfoRequestAck> {
    int64_t club_idx{};
    FIELDS_AFTER(Network::ITcpInvoke, club_idx)
};

struct ClubSearchAck : Network::TcpAck {
    std::vector<std::shared_ptr<pd_Club>> club_list;
    FIELDS_AFTER(Network::TcpAck, club_list)
};

struct ClubSearch : Network::TcpInvoke<ClubSearchAck> {
    std::string club_name;
    FIELDS_AFTER(Network::ITcpInvoke, club_name)
};

struct ClubSearchTagAck : Network::TcpAck {
    std::shared_ptr<pd_Club> club_info;
    FIELDS_AFTER(Network::TcpAck, club_info)
};

// Looks a club up by its index, which the search screen decodes from a display tag with pd_Common.GetUID.
struct ClubSearchTag : Network::TcpRepeatableInvoke<ClubSearchTagAck> {
    int64_t club_idx{};
    FIELDS_AFTER(Network::ITcpInvoke, club_idx)
};

struct ClubSearchFilterAck : Network::TcpAck {
    std::vector<std::shared_ptr<pd_Club>> club_list;
    FIELDS_AFTER(Network::TcpAck, club_list)
};

// Searches clubs by name, region, member-count range, the required-points switch, points and club-league points.
struct ClubSearchFilter : Network::TcpRepeatableInvoke<ClubSearchFilterAck> {
    std::string club_name;
    eLocation location{};
    int32_t member_min{}, member_max{};
    bool required_elo{};
    int32_t point{}, club_league_point{};
    FIELDS_AFTER(Network::ITcpInvoke, club_name, location, member_min, member_max, required_elo, point,
                 club_league_point)
};

struct ClubRecommendedListAck : Network::TcpAck {
    std::vector<std::shared_ptr<pd_Club>> recommanded;
    FIELDS_AFTER(Network::TcpAck, recommanded)
};

// Asks for recommended clubs (after leaving or being removed, and on refresh).
struct ClubRecommendedList : Network::TcpRepeatableInvoke<ClubRecommendedListAck> {
    FIELDS_AFTER(Network::ITcpInvoke)
};

struct ClubUserSearchAck : Network::TcpAck {
    std::vector<std::shared_ptr<pd_AnyMember>> users;
    FIELDS_AFTER(Network::TcpAck, users)
};

// Searches users by nickname, one page at a time.
struct ClubUserSearch : Network::TcpRepeatableInvoke<ClubUserSearchAck> {
    std::string nickname;
    int32_t page_idx{};
    FIELDS_AFTER(Network::ITcpInvoke, nickname, page_idx)
};

struct ClubUserSearchTagAck : Network::TcpAck {
    std::shared_ptr<pd_AnyMember> user;
    FIELDS_AFTER(Network::TcpAck, user)
};

// Looks a user up by account index (decoded from a display tag).
struct ClubUserSearchTag : Network::TcpRepeatableInvoke<ClubUserSearchTagAck> {
    int64_t account_idx{};
    FIELDS_AFTER(Network::ITcpInvoke, account_idx)
};

struct ClubJoinAck : Network::TcpAck {
    int32_t rejoin_cooldown{};
    FIELDS_AFTER(Network::TcpAck, rejoin_cooldown)
};

// Joins an open club.
struct ClubJoin : Network::TcpInvoke<ClubJoinAck> {
    int64_t club_idx{};
    FIELDS_AFTER(Network::ITcpInvoke, club_idx)
};

struct ClubJoinRequestAck : Network::TcpAck {
    FIELDS_AFTER(Network::TcpAck)
};

// Asks to join a club that admits by request, with a message.
struct ClubJoinRequest : Network::TcpInvoke<ClubJoinRequestAck> {
    int64_t club_idx{};
    std::string message;
    FIELDS_AFTER(Network::ITcpInvoke, club_idx, message)
};

struct ClubJoinRequestListAck : Network::TcpAck {
    std::vector<std::shared_ptr<pd_RequestUser>> join_request_users;
    FIELDS_AFTER(Network::TcpAck, join_request_users)
};

struct ClubJoinRequestList : Network::TcpInvoke<ClubJoinRequestListAck> {
    FIELDS_AFTER(Network::ITcpInvoke)
};

struct ClubJoinRequestAcceptAck : Network::TcpAck {
    std::shared_ptr<pd_ClubMember> member;
    FIELDS_AFTER(Network::TcpAck, member)
};

// Accepts a user's join request.
struct ClubJoinRequestAccept : Network::TcpInvoke<ClubJoinRequestAcceptAck> {
    int64_t opponent_idx{};
    FIELDS_AFTER(Network::ITcpInvoke, opponent_idx)
};

struct ClubJoinRequestDenyAck : Network::TcpAck {
    FIELDS_AFTER(Network::TcpAck)
};

// Denies a user's join request.
struct ClubJoinRequestDeny : Network::TcpInvoke<ClubJoinRequestDenyAck> {
    int64_t opponent_idx{};
    FIELDS_AFTER(Network::ITcpInvoke, opponent_idx)
};

struct ClubInviteAck : Network::TcpAck {
    FIELDS_AFTER(Network::TcpAck)
};

// Invites a user (from a profile) to the club.
struct ClubInvite : Network::TcpInvoke<ClubInviteAck> {
    int64_t club_idx{}, opponent_idx{};
    FIELDS_AFTER(Network::ITcpInvoke, club_idx, opponent_idx)
};

struct ClubInviteListAck : Network::TcpAck {
    std::vector<std::shared_ptr<pd_Club>> invite;
    FIELDS_AFTER(Network::TcpAck, invite)
};

struct ClubInviteList : Network::TcpInvoke<ClubInviteListAck> {
    FIELDS_AFTER(Network::ITcpInvoke)
};

struct ClubAcceptAck : Network::TcpAck {
    FIELDS_AFTER(Network::TcpAck)
};

// Accepts a club's invitation.
struct ClubAccept : Network::TcpInvoke<ClubAcceptAck> {
    int64_t club_idx{};
    FIELDS_AFTER(Network::ITcpInvoke, club_idx)
};

struct ClubDenyAck : Network::TcpAck {
    FIELDS_AFTER(Network::TcpAck)
};

// Declines a club's invitation.
struct ClubDeny : Network::TcpRepeatableInvoke<ClubDenyAck> {
    int64_t club_idx{};
    FIELDS_AFTER(Network::ITcpInvoke, club_idx)
};

struct ClubRefuseInvitationAck : Network::TcpAck {
    FIELDS_AFTER(Network::TcpAck)
};

// Sets whether the user refuses all club invitations (an option).
struct ClubRefuseInvitation : Network::TcpRepeatableInvoke<ClubRefuseInvitationAck> {
    bool refuse_invitation{};
    FIELDS_AFTER(Network::ITcpInvoke, refuse_invitation)
};

struct ClubLeaveAck : Network::TcpAck {
    FIELDS_AFTER(Network::TcpAck)
};

// Leaves the club.
struct ClubLeave : Network::TcpInvoke<ClubLeaveAck> {
    FIELDS_AFTER(Network::ITcpInvoke)
};

struct ClubMemberKickAck : Network::TcpAck {
    FIELDS_AFTER(Network::TcpAck)
};

// Removes a member.
struct ClubMemberKick : Network::TcpInvoke<ClubMemberKickAck> {
    int64_t opponent_idx{};
    FIELDS_AFTER(Network::ITcpInvoke, opponent_idx)
};

struct ClubMemberRoleEditAck : Network::TcpAck {
    FIELDS_AFTER(Network::TcpAck)
};

// Sets a member's new role (a promotion or demotion).
struct ClubMemberRoleEdit : Network::TcpInvoke<ClubMemberRoleEditAck> {
    int64_t opponent_idx{};
    eClubRole role{};
    FIELDS_AFTER(Network::ITcpInvoke, opponent_idx, role)
};

struct ClubRequestCardsAck : Network::TcpAck {
    DateTime reset_request_cards_at;
    FIELDS_AFTER(Network::TcpAck, reset_request_cards_at)
};

// Asks the club for cards of one player design.
struct ClubRequestCards : Network::TcpInvoke<ClubRequestCardsAck> {
    int32_t player_idn{};
    FIELDS_AFTER(Network::ITcpInvoke, player_idn)
};

struct ClubRequestCardsResetAck : Network::TcpAck {
    std::vector<std::shared_ptr<pd_Goods>> result_goods;
    FIELDS_AFTER(Network::TcpAck, result_goods)
};

struct ClubRequestCardsReset : Network::TcpInvoke<ClubRequestCardsResetAck> {
    FIELDS_AFTER(Network::ITcpInvoke)
};

struct ClubDonateAck : Network::TcpAck {
    std::vector<std::shared_ptr<pd_Goods>> result_goods;
    int32_t user_level{}, user_exp{};
    FIELDS_AFTER(Network::TcpAck, result_goods, user_level, user_exp)
};

// Donates a card to a member's request.
struct ClubDonate : Network::TcpInvoke<ClubDonateAck> {
    int64_t seq{}, reuqest_accountIdx{};
    FIELDS_AFTER(Network::ITcpInvoke, seq, reuqest_accountIdx)
};

struct ClubClaimGiftAck : Network::TcpAck {
    std::vector<std::shared_ptr<pd_Goods>> result_goods;
    FIELDS_AFTER(Network::TcpAck, result_goods)
};

// Claims a club gift posted as chat entry seq.
struct ClubClaimGift : Network::TcpInvoke<ClubClaimGiftAck> {
    int64_t seq{};
    FIELDS_AFTER(Network::ITcpInvoke, seq)
};

struct ClubFriendlyMatchShareAck : Network::TcpAck {
    FIELDS_AFTER(Network::TcpAck)
};

// Posts a friendly-match room (its index as text) and the match mode to the club chat.
struct ClubFriendlyMatchShare : Network::TcpInvoke<ClubFriendlyMatchShareAck> {
    std::string roomIdx;
    eGameMode game_mode{};
    FIELDS_AFTER(Network::ITcpInvoke, roomIdx, game_mode)
};

// The user was invited to the club described.
struct S2C_ClubInvite : Network::TcpS2C {
    std::shared_ptr<pd_Club> club_info;
    FIELDS_AFTER(Network::TcpS2C, club_info)
};

// A user asks to join the club.
struct S2C_ClubJoinRequest : Network::TcpS2C {
    int64_t club_idx{};
    std::shared_ptr<pd_RequestUser> request_user;
    FIELDS_AFTER(Network::TcpS2C, club_idx, request_user)
};

// The user's join request was accepted.
struct S2C_ClubJoinRequestAccept : Network::TcpS2C {
    int64_t club_idx{};
    FIELDS_AFTER(Network::TcpS2C, club_idx)
};

// A join request to the club was denied.
struct S2C_ClubJoinRequestDeny : Network::TcpS2C {
    int64_t club_idx{}, opponent_idx{};
    FIELDS_AFTER(Network::TcpS2C, club_idx, opponent_idx)
};

// The user was removed from the club.
struct S2C_ClubKick : Network::TcpS2C {
    FIELDS_AFTER(Network::TcpS2C)
};

}  // namespace Tcp::Session::Game
