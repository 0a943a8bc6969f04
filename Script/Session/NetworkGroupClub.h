#pragma once
// The club's channel on the game connection: chat, card requests, gifts, members and friendly matches as they happen.
// What it loads and every notice go to the subscribers of ServerInfo.
#include "Script/Framework/MonoSingleton.h"
#include "Script/Records/ChatRate.h"
#include "Script/Records/Enums.h"

namespace Tcp::Club {
struct GetFriendlyMatchListAck;
struct GetMessgeListAck;
struct GetNewPlayerMessageListAck;
struct JoinAck;
}  // namespace Tcp::Club

namespace Network {

class TcpNetworkGroup;

// Published once the channel is joined, before any of its notices.
struct ClubChannelData : Record {
    std::shared_ptr<Tcp::Club::JoinAck> join;
    std::shared_ptr<Tcp::Club::GetMessgeListAck> messages;
    std::shared_ptr<Tcp::Club::GetNewPlayerMessageListAck> newCards;
    std::shared_ptr<Tcp::Club::GetFriendlyMatchListAck> friendlyMatches;
};

class NetworkGroupClub : public MonoSingleton<NetworkGroupClub> {
public:
    // True when the channel is ready; club 0 leaves it. Throws as a request fails, and has then left the channel.
    Routine<bool> InitGroup(int64_t clubIdx, Tcp::Club::JoinType joinType);
    void Disconnect_Group();
    bool IsInit() const { return GroupClub != nullptr; }
    PacketData::eClubLeagueState LeagueStateAtJoin() const { return m_leagueState; }
    const std::string& ClubName() const { return m_clubName; }  // known while the channel's lists still load

    // False without a channel or the player's own member record, and when he writes too fast (ChatRate). The line is
    // listed when the server relays it back.
    bool Send_Chat(const std::string& text);
    bool Send_Emoji(int emojiId);

    void OnInitialize() override { SetDontDestroy(); }

private:
    template<class Entry> std::shared_ptr<Entry> MakeEntry();

    std::shared_ptr<TcpNetworkGroup> GroupClub;
    std::string m_clubName;
    PacketData::eClubLeagueState m_leagueState{};
    ChatRate m_chatRate;
};

}  // namespace Network

extern template class MonoSingleton<Network::NetworkGroupClub>;
