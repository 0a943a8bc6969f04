#pragma once

// The bases of all messages. A message's base tells in which frame and direction it travels, and whether it is
// answered.

#include <stdexcept>

#include "Script/Game.h"

namespace Network {

// Kinds of message groups.
NAMED_ENUM(ETcpGroup, PVP = 0, Chat, Club)

// Where a group message comes from or goes to; the server numbers groups from 1.
struct TcpPacketGroupInfo {
    ETcpGroup GroupType{};
    int64_t GroupIdx{};
    bool operator==(const TcpPacketGroupInfo&) const = default;
};

struct TcpGroupUtil {
    // The second part of a message's full name: Club for "Tcp.Club.Join".
    static std::optional<ETcpGroup> GetGroupType(std::string_view packetName);
};

// The body of every frame. An answer carries the number of its request.
struct TcpPacket : Record {
    int64_t C2S_ID{};
    std::shared_ptr<Record> Packet;
    DateTime ServerTime;
    FIELDS(C2S_ID, Packet, ServerTime)
};

// Tags. They hold nothing and are asked for when the code is compiled.
struct ITcpC2S {};        // the client sends it
struct ITcpS2C {};        // the client receives it
struct ITcpAck {};        // answers a request
struct ITcpGroupC2S {};   // goes to a group's server
struct ITcpGroupJoin {};  // its success creates or refreshes a group
struct ITcpRelay {};      // the group's server passes it on to the other members
struct ITcpSendDelay {};  // announces that the app pauses or resumes

// ---- within the session

struct ITcpInvoke : Record, ITcpC2S {
    virtual const TypeInfo& AckType() const = 0;  // of the expected answer
    virtual bool IsRepeatable() const { return false; }
    FIELDS()
};
template<class T> struct TcpInvoke : ITcpInvoke {
    using Ack = T;
    const TypeInfo& AckType() const override { return TypeOf<T>(); }
};
// A request that only reads, or that the server takes twice. The session sends it again after a lost connection, since
// its answer may have been lost alone.
template<class T> struct TcpRepeatableInvoke : TcpInvoke<T> {
    bool IsRepeatable() const override { return true; }
};
struct TcpAck : Record, ITcpAck, ITcpS2C {
    FIELDS()
};
struct TcpC2S : Record, ITcpC2S {
    FIELDS()
};
struct TcpS2C : Record, ITcpS2C {
    FIELDS()
};

// ---- within a group

template<class T> struct TcpGroupInvoke : TcpInvoke<T>, ITcpGroupC2S {};
template<class T> struct TcpGroupJoinInvoke : TcpGroupInvoke<T>, ITcpGroupJoin {};
struct TcpGroupAck : TcpAck {
    FIELDS_AFTER(TcpAck)
};
struct TcpGroupJoinAck : TcpGroupAck {
    FIELDS_AFTER(TcpGroupAck)
};
struct TcpGroupC2S : Record, ITcpGroupC2S, ITcpC2S {
    FIELDS()
};
struct TcpGroupC2SWithAccountIdx : TcpGroupC2S {
    int64_t account_idx{};
    FIELDS_AFTER(TcpGroupC2S, account_idx)
};
struct TcpGroupS2C : TcpS2C {
    FIELDS_AFTER(TcpS2C)
};

// From one member of a group to the others.
struct TcpGroupC2C : TcpGroupS2C, ITcpC2S, ITcpRelay, ITcpAck {
    int64_t sendFiexdFrame{};  // the sender's tick of the match
    int32_t SendPing{};        // milliseconds
    int64_t account_idx{};
    int32_t sendindex{};  // the sender's count of peer messages
    bool IgnoreFrame{};   // handled at once, whatever its tick
    FIELDS_AFTER(TcpGroupS2C, sendFiexdFrame, SendPing, account_idx, sendindex, IgnoreFrame)
};

// ---- errors

NAMED_ENUM(PacketErrorType, Normal = 0, Maintenance, SessionExpired, NotFoundGroup, SyncError,
           PlatformAccountSelectError, Alert, Refund)

NAMED_ENUM(PacketErrorCode, None = 0, NotEnoughGold, NotEnoughZem, NotEnoughCard, InvaildPlayerCard, ClubUserMinLevel,
           ClubMessageNotFound, ClubDoesNotExists, ClubPermissionDenied, ClubAlreadyJoined, ClubAlreadyInviteMessage,
           ClubAlreadyJoinRequestMessage, ClubJoinFailed, ClubJoinRequestFailed, ClubJoinRequestFailedInviteOnly,
           ClubJoinRequestFailedCooldown, ClubGiftSeqNotFound, ClubMaxedDonate, ClubDailyDonateFull,
           ClubRequestDonateFull, ClubMaxedMember, ClubDisbanded, ClubRequestNotFound, ClubRequestError001,
           ClubRequestCooldown, ClubDonateFailed, ClubRequestCardMaxLevel, ClubAlreadyRecivedGift,
           ClubMemeberDoesNotExists, ClubAlreadyWeeklyendEventCooldown, ClubWeeklyendEventEnded,
           ClubMemberElderRoleEditFailed, ClubMemberCoLeaderRoleEditFailed, ClubRoleEditFailedInvalidArgument,
           ClubTextNotAllow, ClubCancelFriendlyMatch, ClubInviteFailedFullMemberCount, ClubAlreadyFriendlyMatchShare,
           ClubFriendlyMatchShareDisabled, DidNotBuyTheGrowthFundTrophy, DidNotBuyTheGrowthFundLevel,
           AlreadyGetGrowthFundLevel, AlreadyGetGrowthFundTrophy, AlreadyGetGrowthFundLevelReward,
           AlreadyGetGrowthFundTrophyReward, NotEnoughGrowthFundLevel, NotEnoughGrowthFundTrophy,
           NotEnoughSeasonFundTrophy, DuplicatePlayerExist, VexorLeagueLineupNotPitcher, VexorLeagueUserMinLevel,
           VexorLeagueInsufficientEntryConditions, OutGameChangeProgressSingleValue, OutGameAdsAlreadyRequestStatus,
           OutGameAdsNotFoundPreviousFlag, OutGameAdsStatusArrayOutOfRange, OutGameAdsUnchangeableStatus,
           OutGameAdsUnavailableStepNumber, NotFoundShopInfoPassItem, UnpurchasableStatus, ChanceRewardNotFound,
           ChanceRewardAlreadyUsed, ChanceRewardUnfinishedRewardsExist, ChanceRewardExeededTheNumberOfChanges,
           VexorLeagueSeasonIsOver, VexorLeagueVersionNotMatched, VexorLeagueNotFoundSeasonInfo,
           VexorLeagueInvalidRequestSlot, VexorLeagueSlotAlreadyInUsed, VexorLeagueLineupBadRequest,
           VexorLeaguePitcherNotFoundInHitterSlots, SlotNotMatchedPosition, AlreadyGetTrophyReward)

class PacketHandleException;

// Takes the place of an answer. An Alert is a refused action; its code says why.
struct PacketError : Record {
    PacketErrorType error_type{};
    PacketErrorCode error_code{};
    std::string message, packet_name;
    FIELDS(error_type, error_code, message, packet_name)

    bool IsDisconnect() const;                   // false: a short notice will do, the session goes on
    PacketHandleException GetException() const;  // without the error_code
};

// Carries a server's error through awaited requests.
class PacketHandleException : public std::runtime_error {
public:
    explicit PacketHandleException(const std::string& message, std::string packetName = {},
                                   PacketErrorType errorType = {}, PacketErrorCode errorCode = {});
    std::shared_ptr<PacketError> GetPacketError() const;

    PacketErrorType error_type;
    PacketErrorCode error_code;
    std::string packet_name;
};

}  // namespace Network
