#pragma once

// The club channel: chat, card requests, gifts and members.

#include "Script/Game.h"
#include "Script/Records/Common.h"
#include "Script/Records/Enums.h"
#include "Script/Records/Message.h"
#include "Script/Records/eLocation.h"

namespace Tcp::Club {
struct FriendlyMatchInfo;
}
namespace PacketData {
struct pd_ClubInfoBase;
struct pd_ClubMember;
struct pd_ServerPingInfo;
}  // namespace PacketData

namespace Tcp::Club {

using namespace PacketData;

// An entry of the club's chat, with the member it is from or about.
struct ChatBase : Record {
    int64_t AccountIdx{};
    std::string NickName;
    int64_t Time = pd_Common::UnixTimeNow();
    eChat TYPE{};
    FIELDS(AccountIdx, NickName, Time, TYPE)

    bool IsNoti() const;
};

// A line of text.
struct Chat : ChatBase {
    eClubRole ClubRole{};
    std::string Msg;
    FIELDS_AFTER(ChatBase, ClubRole, Msg)

    Chat() { TYPE = eChat::Chat; }
};

// An emoji.
struct Emoji : ChatBase {
    eClubRole ClubRole{};
    int32_t EmojiID{};
    FIELDS_AFTER(ChatBase, ClubRole, EmojiID)

    Emoji() { TYPE = eChat::Emoji; }
};

// A member's request for player cards, and who has given how many.
struct Donation : ChatBase {
    static constexpr int64_t AllDonors = -1;

    int64_t Seq{};
    int32_t PlayerIdn{};
    OrderedMap<int64_t, int32_t> DonateInfo;
    int32_t CardMaxCount{};
    DateTime ExpireDateTime;
    FIELDS_AFTER(ChatBase, Seq, PlayerIdn, DonateInfo, CardMaxCount, ExpireDateTime)

    int32_t GetTotalCount(int64_t account) const;  // or of AllDonors
    void AddCount(int64_t account) { ++DonateInfo[account]; }
};

// A gift to the club's members.
struct ClubGift : ChatBase {
    int64_t Seq{};
    int32_t TableID{};
    bool IsReceived{};
    DateTime ExpireDateTime;
    FIELDS_AFTER(ChatBase, Seq, TableID, IsReceived, ExpireDateTime)
};

// An open, running or finished friendly match of two members.
struct FriendlyMatch : ChatBase {
    int64_t Seq{};
    std::string RoomIdx;
    eGameMode game_mode{};
    std::shared_ptr<FriendlyMatchInfo> HomeTeam, AwayTeam;
    eRoomState RoomState{};
    PacketData::GameResultType GameResultType{};
    PacketData::GameGiveupType GameGiveupType{};
    DateTime ExpiredAt;
    FIELDS_AFTER(ChatBase, Seq, RoomIdx, game_mode, HomeTeam, AwayTeam, RoomState, GameResultType, GameGiveupType,
                 ExpiredAt)

    void Update(const FriendlyMatch& other);  // the same match only
};

// A member's new player card.
struct NewPlayerCard : ChatBase {
    int32_t PlayerIdn{};
    eCustomPackageCondition Condition{};
    DateTime ExpireDateTime;
    FIELDS_AFTER(ChatBase, PlayerIdn, Condition, ExpireDateTime)

    NewPlayerCard();
};

// The club was founded.
struct CreateNoti : ChatBase {
    std::string ClubName;
    FIELDS_AFTER(ChatBase, ClubName)
};

// A member joined.
struct JoinNoti : ChatBase {
    FIELDS_AFTER(ChatBase)
};

// A member was accepted.
struct AcceptNoti : ChatBase {
    FIELDS_AFTER(ChatBase)
};

// A member left or was removed.
struct LeaveNoti : ChatBase {
    std::string LeaveUserNickname;
    int64_t LeaveUserAccountIdx{};
    FIELDS_AFTER(ChatBase, LeaveUserNickname, LeaveUserAccountIdx)
};

// The club has a new leader.
struct LeaderChangeNoti : ChatBase {
    FIELDS_AFTER(ChatBase)
};

// A member's role changed.
struct RoleNoti : ChatBase {
    std::string OpponentUserNickName;
    int64_t OpponentAccountIdx{};
    eClubRole ChangedRole{};
    FIELDS_AFTER(ChatBase, OpponentUserNickName, OpponentAccountIdx, ChangedRole)
};

struct JoinAck : Network::TcpGroupJoinAck {
    JoinType joinType{};
    std::vector<std::shared_ptr<Donation>> RequestCards;
    std::vector<std::shared_ptr<ClubGift>> GiftList;
    std::shared_ptr<pd_ClubInfoBase> ClubInfo;
    std::vector<std::shared_ptr<pd_ClubMember>> ClubMembers;
    eClubLeagueState NowClubLeagueState{};
    int64_t NowClubLeagueIdx{};
    DateTime NowStateEndAt;
    int32_t ClubLeagueRanking{};
    FIELDS_AFTER(Network::TcpGroupJoinAck, joinType, RequestCards, GiftList, ClubInfo, ClubMembers, NowClubLeagueState,
                 NowClubLeagueIdx, NowStateEndAt, ClubLeagueRanking)
};

// Joins the club's channel.
struct Join : Network::TcpGroupJoinInvoke<JoinAck> {
    int64_t club_idx{}, last_receive_time{};
    JoinType joinType{};
    FIELDS_AFTER(Network::ITcpInvoke, club_idx, last_receive_time, joinType)
};

struct GetMessgeListAck : Network::TcpGroupJoinAck {
    std::vector<std::shared_ptr<ChatBase>> MessageHistory;
    FIELDS_AFTER(Network::TcpGroupJoinAck, MessageHistory)
};

// Asks for the chat so far.
struct GetMessgeList : Network::TcpGroupJoinInvoke<GetMessgeListAck> {
    JoinType joinType{};
    FIELDS_AFTER(Network::ITcpInvoke, joinType)
};

struct GetNewPlayerMessageListAck : Network::TcpGroupJoinAck {
    std::vector<std::shared_ptr<NewPlayerCard>> MessageNewCard;
    FIELDS_AFTER(Network::TcpGroupJoinAck, MessageNewCard)
};

// Asks for the members' new player cards.
struct GetNewPlayerMessageList : Network::TcpGroupJoinInvoke<GetNewPlayerMessageListAck> {
    JoinType joinType{};
    FIELDS_AFTER(Network::ITcpInvoke, joinType)
};

struct GetFriendlyMatchListAck : Network::TcpGroupJoinAck {
    std::vector<std::shared_ptr<FriendlyMatch>> FriendlyMatchList;
    FIELDS_AFTER(Network::TcpGroupJoinAck, FriendlyMatchList)
};

// Asks for the friendly matches.
struct GetFriendlyMatchList : Network::TcpGroupJoinInvoke<GetFriendlyMatchListAck> {
    JoinType joinType{};
    FIELDS_AFTER(Network::ITcpInvoke, joinType)
};

struct ClubRefreshAck : Network::TcpGroupJoinAck {
    std::vector<std::shared_ptr<Donation>> RequestCards;
    std::vector<std::shared_ptr<ClubGift>> GiftList;
    std::shared_ptr<pd_ClubInfoBase> ClubInfo;
    std::vector<std::shared_ptr<pd_ClubMember>> ClubMembers;
    FIELDS_AFTER(Network::TcpGroupJoinAck, RequestCards, GiftList, ClubInfo, ClubMembers)
};

// Asks for the club's state again.
struct ClubRefresh : Network::TcpGroupJoinInvoke<ClubRefreshAck> {
    int64_t last_receive_time{};
    FIELDS_AFTER(Network::ITcpInvoke, last_receive_time)
};

struct C2C_Chat : Network::TcpGroupC2C {
    std::shared_ptr<Tcp::Club::Chat> Chat;
    FIELDS_AFTER(Network::TcpGroupC2C, Chat)
};

struct C2C_Emoji : Network::TcpGroupC2C {
    std::shared_ptr<Tcp::Club::Emoji> Emoji;
    FIELDS_AFTER(Network::TcpGroupC2C, Emoji)
};

// One side of a friendly match.
struct FriendlyMatchInfo : Record {
    int64_t AccountIdx{};
    std::string TeamNickName;
    int32_t TeamProfileIconIdn{}, TeamProfileFrameIdn{};
    std::string FacebookPlatformId;
    eClubRole ClubRole{};
    int32_t EloPoint{}, Score{};
    std::vector<std::shared_ptr<pd_ServerPingInfo>> ServerPingInfo;
    bool IsModerateImage{};
    FIELDS(AccountIdx, TeamNickName, TeamProfileIconIdn, TeamProfileFrameIdn, FacebookPlatformId, ClubRole, EloPoint,
           Score, ServerPingInfo, IsModerateImage)
};

struct InitAck : Record {
    std::shared_ptr<pd_ClubInfoBase> ClubInfo;
    std::vector<std::shared_ptr<pd_ClubMember>> ClubMembers;
    bool IsExists{};
    FIELDS(ClubInfo, ClubMembers, IsExists)
};

struct S2C_RequestCards : Network::TcpGroupS2C {
    std::shared_ptr<Tcp::Club::Donation> Donation;
    FIELDS_AFTER(Network::TcpGroupS2C, Donation)
};

struct S2C_ReceiveCards : Network::TcpGroupS2C {
    int64_t AccountIdx{}, Seq{};
    int32_t OverCount{};
    FIELDS_AFTER(Network::TcpGroupS2C, AccountIdx, Seq, OverCount)
};

struct S2C_ResetRequestCards : Network::TcpGroupS2C {
    int64_t AccountIdx{}, Seq{};
    FIELDS_AFTER(Network::TcpGroupS2C, AccountIdx, Seq)
};

struct S2C_AddMember : Network::TcpGroupS2C {
    std::shared_ptr<JoinNoti> Noti;
    std::shared_ptr<pd_ClubMember> member;
    FIELDS_AFTER(Network::TcpGroupS2C, Noti, member)
};

struct S2C_DeleteMember : Network::TcpGroupS2C {
    std::shared_ptr<LeaveNoti> Noti;
    int64_t LeaveMebmerIdx{};
    FIELDS_AFTER(Network::TcpGroupS2C, Noti, LeaveMebmerIdx)
};

struct S2C_ChangeRole : Network::TcpGroupS2C {
    std::shared_ptr<RoleNoti> Noti;
    int64_t AccountIdx{};
    FIELDS_AFTER(Network::TcpGroupS2C, Noti, AccountIdx)
};

struct S2C_ClubLeaderChange : Network::TcpGroupS2C {
    std::shared_ptr<LeaderChangeNoti> Noti;
    FIELDS_AFTER(Network::TcpGroupS2C, Noti)
};

struct S2C_ClubSettings : Network::TcpGroupS2C {
    std::string desc;
    eLocation location{};
    eClubLogo logo{};
    int32_t required_elo{};
    eClubType type{};
    FIELDS_AFTER(Network::TcpGroupS2C, desc, location, logo, required_elo, type)
};

struct S2C_ClubPointRefresh : Network::TcpGroupS2C {
    int32_t point{};
    FIELDS_AFTER(Network::TcpGroupS2C, point)
};

struct S2C_ClubConnectMember : Network::TcpGroupS2C {
    std::shared_ptr<pd_ClubMember> member;
    FIELDS_AFTER(Network::TcpGroupS2C, member)
};

struct S2C_ClubMemberStateUpdate : Network::TcpGroupS2C {
    int64_t account_idx{};
    eUserOnOffState state{};
    FIELDS_AFTER(Network::TcpGroupS2C, account_idx, state)
};

struct S2C_ClubGift : Network::TcpGroupS2C {
    std::shared_ptr<ClubGift> Gift;
    FIELDS_AFTER(Network::TcpGroupS2C, Gift)
};

struct S2C_ClubNewPlayerCard : Network::TcpGroupS2C {
    std::vector<std::shared_ptr<NewPlayerCard>> newPlayerCard;
    FIELDS_AFTER(Network::TcpGroupS2C, newPlayerCard)
};

struct S2C_InviteFriendlyMatch : Network::TcpGroupS2C {
    std::shared_ptr<FriendlyMatch> Chat;
    eGameMode game_type{};
    FIELDS_AFTER(Network::TcpGroupS2C, Chat, game_type)
};

struct S2C_JoinFriendlyMatch : Network::TcpGroupS2C {
    std::shared_ptr<FriendlyMatch> Chat;
    eGameMode game_type{};
    FIELDS_AFTER(Network::TcpGroupS2C, Chat, game_type)
};

struct S2C_CancelFriendlyMatch : Network::TcpGroupS2C {
    int64_t Seq{};
    FIELDS_AFTER(Network::TcpGroupS2C, Seq)
};

struct S2C_EndGameFriendlyMatch : Network::TcpGroupS2C {
    int64_t Seq{};
    int32_t HomeScore{}, AwayScore{};
    eRoomState RoomState{};
    PacketData::GameResultType GameResultType{};
    PacketData::GameGiveupType GameGiveupType{};
    FIELDS_AFTER(Network::TcpGroupS2C, Seq, HomeScore, AwayScore, RoomState, GameResultType, GameGiveupType)
};

struct S2C_Enter : Network::TcpGroupS2C {
    FIELDS_AFTER(Network::TcpGroupS2C)
};

}  // namespace Tcp::Club
