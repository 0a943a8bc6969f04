#include "Script/Session/NetworkGroupClub.h"

#include "Script/Framework/KXUtil.h"
#include "Script/Network/Messages/ClubChannel.h"
#include "Script/Network/TcpNetworkGroup.h"
#include "Script/Records/Clubs.h"
#include "Script/Session/ServerInfo.h"
#include "engine/net/Transport.h"

using namespace Tcp::Club;

namespace Network {

namespace {

template<class... M> void Forward(TcpGroupClub& group) {
    (group.AddHandler<M>([](const M& notice) { ServerInfo::Instance()->Publish(notice); }), ...);
}

Callback<const Record&> Logging(const char* prefix) {
    return {nullptr, prefix, [prefix](const Record& m) { KXUtil::Log("{0}{1}", prefix, PacketUtil::PacketName(m)); }};
}

void InitHandler(TcpGroupClub& group) {
    group.OnSend.Add(Logging("Send :: OnSend:: "));
    group.OnProcess.Add(Logging("Recv :: OnProcess :: "));
    Forward<C2C_Chat, C2C_Emoji, S2C_RequestCards, S2C_ReceiveCards, S2C_ResetRequestCards, S2C_AddMember,
            S2C_DeleteMember, S2C_ClubSettings, S2C_ChangeRole, S2C_ClubPointRefresh, S2C_ClubMemberStateUpdate,
            S2C_ClubConnectMember, S2C_ClubGift, S2C_ClubLeaderChange, S2C_InviteFriendlyMatch, S2C_JoinFriendlyMatch,
            S2C_CancelFriendlyMatch, S2C_EndGameFriendlyMatch, S2C_ClubNewPlayerCard>(group);
}

template<class R> R WithJoinType(JoinType joinType) {
    R request;
    request.joinType = joinType;
    return request;
}

}  // namespace

Routine<bool> NetworkGroupClub::InitGroup(int64_t clubIdx, JoinType joinType) {
    Disconnect_Group();
    if (clubIdx == 0) co_return false;
    TcpNetworkClient* client = ServerInfo::ServerGame();
    if (!client) throw TcpNetworkClientNotInitedException();

    auto request = WithJoinType<Tcp::Club::Join>(joinType);
    request.club_idx = clubIdx;
    ClubChannelData data;
    std::shared_ptr<TcpGroupClub> group;
    std::tie(group, data.join) = co_await client->JoinGroup(clubIdx, request);
    GroupClub = group;
    m_clubName = data.join->ClubInfo ? data.join->ClubInfo->name : "";
    try {
        InitHandler(*group);
        data.messages = co_await group->InvokeAsync(WithJoinType<GetMessgeList>(joinType));
        data.newCards = co_await group->InvokeAsync(WithJoinType<GetNewPlayerMessageList>(joinType));
        data.friendlyMatches = co_await group->InvokeAsync(WithJoinType<GetFriendlyMatchList>(joinType));
        if (GroupClub != group) co_return false;  // kicked out meanwhile
        m_leagueState = data.join->NowClubLeagueState;
        ServerInfo::Instance()->Publish(data);
    } catch (const std::exception&) {
        if (GroupClub == group) Disconnect_Group();
        throw;
    }
    group->SetHandlePaused(false);
    co_return true;
}

void NetworkGroupClub::Disconnect_Group() {
    if (TcpNetworkClient* client = ServerInfo::ServerGame()) client->ClearGroup(ETcpGroup::Club);
    GroupClub.reset();
}

template<class Entry> std::shared_ptr<Entry> NetworkGroupClub::MakeEntry() {
    const auto& myMember = ServerInfo::Instance()->ports.MyMember;
    // A broken link takes the group a moment later.
    const auto me = GroupClub && ServerInfo::CanSend() && myMember ? myMember() : nullptr;
    if (!me || !m_chatRate.Allow(TheTransport().Now(), GameConfig::ClubChatSeconds())) return nullptr;
    auto entry = std::make_shared<Entry>();
    entry->AccountIdx = GroupClub->AccountIdx();
    entry->NickName = Format("{0}|{1}", me->is_goldenpass, me->nickname);
    entry->ClubRole = me->role;
    return entry;
}

bool NetworkGroupClub::Send_Chat(const std::string& text) {
    C2C_Chat message;
    message.Chat = MakeEntry<Chat>();
    if (!message.Chat) return false;
    message.Chat->Msg = text;
    GroupClub->Send(GroupClub->AccountIdx(), message);
    return true;
}

bool NetworkGroupClub::Send_Emoji(int emojiId) {
    C2C_Emoji message;
    message.Emoji = MakeEntry<Emoji>();
    if (!message.Emoji) return false;
    message.Emoji->EmojiID = emojiId;
    GroupClub->Send(GroupClub->AccountIdx(), message);
    return true;
}

}  // namespace Network

template class MonoSingleton<Network::NetworkGroupClub>;
