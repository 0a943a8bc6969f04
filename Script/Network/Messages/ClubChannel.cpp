#include "Script/Network/Messages/ClubChannel.h"

#include "Script/Records/Account.h"
#include "Script/Records/Clubs.h"
#include "engine/reflect/Describe.h"

DESCRIBE(Tcp::Club::ChatBase)
DESCRIBE(Tcp::Club::Chat)
DESCRIBE(Tcp::Club::Emoji)
DESCRIBE(Tcp::Club::Donation)
DESCRIBE(Tcp::Club::ClubGift)
DESCRIBE(Tcp::Club::FriendlyMatch)
DESCRIBE(Tcp::Club::NewPlayerCard)
DESCRIBE(Tcp::Club::CreateNoti)
DESCRIBE(Tcp::Club::JoinNoti)
DESCRIBE(Tcp::Club::AcceptNoti)
DESCRIBE(Tcp::Club::LeaveNoti)
DESCRIBE(Tcp::Club::LeaderChangeNoti)
DESCRIBE(Tcp::Club::RoleNoti)
DESCRIBE(Tcp::Club::JoinAck)
DESCRIBE(Tcp::Club::Join)
DESCRIBE(Tcp::Club::GetMessgeListAck)
DESCRIBE(Tcp::Club::GetMessgeList)
DESCRIBE(Tcp::Club::GetNewPlayerMessageListAck)
DESCRIBE(Tcp::Club::GetNewPlayerMessageList)
DESCRIBE(Tcp::Club::GetFriendlyMatchListAck)
DESCRIBE(Tcp::Club::GetFriendlyMatchList)
DESCRIBE(Tcp::Club::ClubRefreshAck)
DESCRIBE(Tcp::Club::ClubRefresh)
DESCRIBE(Tcp::Club::C2C_Chat)
DESCRIBE(Tcp::Club::C2C_Emoji)
DESCRIBE(Tcp::Club::FriendlyMatchInfo)
DESCRIBE(Tcp::Club::InitAck)
DESCRIBE(Tcp::Club::S2C_RequestCards)
DESCRIBE(Tcp::Club::S2C_ReceiveCards)
DESCRIBE(Tcp::Club::S2C_ResetRequestCards)
DESCRIBE(Tcp::Club::S2C_AddMember)
DESCRIBE(Tcp::Club::S2C_DeleteMember)
DESCRIBE(Tcp::Club::S2C_ChangeRole)
DESCRIBE(Tcp::Club::S2C_ClubLeaderChange)
DESCRIBE(Tcp::Club::S2C_ClubSettings)
DESCRIBE(Tcp::Club::S2C_ClubPointRefresh)
DESCRIBE(Tcp::Club::S2C_ClubConnectMember)
DESCRIBE(Tcp::Club::S2C_ClubMemberStateUpdate)
DESCRIBE(Tcp::Club::S2C_ClubGift)
DESCRIBE(Tcp::Club::S2C_ClubNewPlayerCard)
DESCRIBE(Tcp::Club::S2C_InviteFriendlyMatch)
DESCRIBE(Tcp::Club::S2C_JoinFriendlyMatch)
DESCRIBE(Tcp::Club::S2C_CancelFriendlyMatch)
DESCRIBE(Tcp::Club::S2C_EndGameFriendlyMatch)
DESCRIBE(Tcp::Club::S2C_Enter)

namespace Tcp::Club {

bool ChatBase::IsNoti() const {
    return (TYPE >= eChat::Noti_Kicked && TYPE <= eChat::Noti_Accept) || TYPE == eChat::Noti_LeaderChange;
}

NewPlayerCard::NewPlayerCard() : ExpireDateTime(DateTime::Now() + TimeSpan::Days(7)) { TYPE = eChat::NewPlayerCard; }

int32_t Donation::GetTotalCount(int64_t account) const {
    if (account != AllDonors) return DonateInfo.Get(account);
    int32_t total = 0;
    for (const auto& [donor, count] : DonateInfo) total += count;
    return total;
}

void FriendlyMatch::Update(const FriendlyMatch& other) {
    if (other.Seq != Seq) return;
    RoomIdx = other.RoomIdx;
    HomeTeam = other.HomeTeam;
    AwayTeam = other.AwayTeam;
    RoomState = other.RoomState;
    GameGiveupType = other.GameGiveupType;
    game_mode = other.game_mode;
}

}  // namespace Tcp::Club
