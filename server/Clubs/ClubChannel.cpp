#include "server/Clubs/ClubChannel.h"

#include "server/Clubs/ClubText.h"
#include "server/GameServer.h"
#include "server/Handlers.h"
#include "server/Leagues/ClubLeague.h"
#include "server/World/WorldRules.h"

namespace Server {
namespace {

using JoinedChannel = ClubSession::JoinedChannel;

constexpr size_t MostHeldNotices = 1024;

Network::TcpPacketGroupInfo GroupOf(int64_t club) { return {Network::ETcpGroup::Club, club}; }

Channel::JoinAck DescribeClub(ClubCall& own, const Call& member) {
    Transaction& transaction = own.transaction;
    const ClubRecord& club = own.club;
    Channel::JoinAck ack;
    ack.ClubInfo = Shared(club.info);
    for (const Member& other : club.members) {
        const Person person = transaction.World().FindPerson(other.idx).value();
        ack.ClubMembers.push_back(Shared(own.MemberInfo(person, person.Presence(transaction.server))));
    }
    for (const CardRequest& request : club.requests) ack.RequestCards.push_back(Shared(request.entry));
    const Member* self = FindBy(club.members, &Member::idx, member.account.idx);
    for (const StoredGift& gift : club.gifts) {
        const bool wasForHim = self && pd_Common::GetTime(self->joinedAt) <= gift.entry.Time;
        if (!wasForHim || member.IsDue(gift.entry.ExpireDateTime)) continue;
        ack.GiftList.push_back(Shared(gift.entry));
        ack.GiftList.back()->IsReceived =
            gift.entry.AccountIdx != member.account.idx && !Contains(gift.claimants, member.account.idx);
    }
    const LeagueCalendar league = LeagueNow(transaction);
    ack.NowClubLeagueState = league.state;
    ack.NowClubLeagueIdx = league.week;
    ack.NowStateEndAt = league.stateEnd;
    ack.ClubLeagueRanking = ClubRank(transaction, club.Idx());
    return ack;
}

JoinedChannel SnapshotOfLists(const ClubRecord& club, const Call& member) {
    Channel::GetMessgeListAck history;
    history.MessageHistory = club.history;
    Channel::GetNewPlayerMessageListAck newCards;
    for (const Channel::NewPlayerCard& entry : club.newCards)
        if (!member.IsDue(entry.ExpireDateTime)) newCards.MessageNewCard.push_back(Shared(entry));
    Channel::GetFriendlyMatchListAck matches;
    matches.FriendlyMatchList = SharedList(club.friendlyMatches);
    return {club.Idx(), Shared(history), Shared(newCards), Shared(matches)};
}

// A member may be removed while he is joining. That is no fault of his client, so the refusal is only a toast.
[[noreturn]] void RefuseStranger(Exchange& exchange) {
    const int64_t left = exchange.Caller().account.club.leftIdx;
    if (left != 0 && exchange.group == GroupOf(left)) throw Refusal(PacketErrorCode::ClubDoesNotExists);
    throw Bad("The sender is not in that club's channel");
}

Channel::JoinAck Handle(Exchange& exchange, const Channel::Join& request) {
    Call& call = exchange.Caller();
    ClubCall* own = call.transaction.OpenClub(call.account.club.idx);
    if (!own || request.club_idx != own->club.Idx() || exchange.group != GroupOf(request.club_idx))
        RefuseStranger(exchange);

    call.transaction.AfterCommit([&session = exchange.connection.clubs, snapshot = SnapshotOfLists(own->club, call)] {
        session.channel = snapshot;
    });
    const Person person = call.transaction.World().FindPerson(call.account.idx).value();
    own->TellOfMember(person, person.Presence(call.transaction.server));
    Channel::JoinAck ack = DescribeClub(*own, call);
    ack.joinType = request.joinType;
    return ack;
}

template<class Request, std::shared_ptr<Record> JoinedChannel::*List>
typename Request::Ack AnswerFromSnapshot(Exchange& exchange, const Request&) {
    std::optional<JoinedChannel>& channel = exchange.connection.clubs.channel;
    if (!channel || exchange.group != GroupOf(channel->club) || !((*channel).*List)) RefuseStranger(exchange);
    return static_cast<typename Request::Ack&>(*std::exchange((*channel).*List, nullptr));
}

// The last answer of a joining: from now on notices go out, those held back first.
Channel::GetFriendlyMatchListAck Handle(Exchange& exchange, const Channel::GetFriendlyMatchList& request) {
    auto ack = AnswerFromSnapshot<Channel::GetFriendlyMatchList, &JoinedChannel::friendlyMatches>(exchange, request);
    exchange.transaction.AfterAnswer([&connection = exchange.connection] {
        JoinedChannel& channel = *connection.clubs.channel;
        channel.isOpen = true;
        for (const auto& notice : std::exchange(channel.held, {})) SendIntoChannel(connection, channel.club, notice);
    });
    return ack;
}

// The client keeps to the same rate, but its lines may arrive a little closer together than it has sent them.
bool IsWithinChatRate(ClubSession& session) {
    constexpr double NetworkDelay = 1;  // seconds
    return session.chatRate.Allow(TheTransport().Now(), GameConfig::ClubChatSeconds() - NetworkDelay);
}

// The club to which the sender may post now, or none. What he may not post is dropped in silence.
ClubCall* ClubToPostTo(Exchange& exchange) {
    ClubSession& session = exchange.connection.clubs;
    if (!session.channel || !session.channel->isOpen || exchange.group != GroupOf(session.channel->club) ||
        !IsWithinChatRate(session))
        return nullptr;
    return &ClubCall::Of(exchange.Caller(), eClubRole::Member);
}

// Of all that the sender has filled in, only the text or the emoji is taken.
void Handle(Exchange& exchange, const Channel::C2C_Chat& message) {
    if (!message.Chat || Length16(message.Chat->Msg) > TheWorldRules().ChatLetters) return;
    const std::optional<std::string> text = CleanText(message.Chat->Msg);
    if (!text || text->empty()) return;
    if (ClubCall* own = ClubToPostTo(exchange)) PostChatLine(*own, exchange.connection.accountIdx, *text);
}

void Handle(Exchange& exchange, const Channel::C2C_Emoji& message) {
    if (!message.Emoji || !exchange.Caller().account.Owns(pe_ItemType::Emoji, message.Emoji->EmojiID)) return;
    if (ClubCall* own = ClubToPostTo(exchange)) PostEmoji(*own, exchange.connection.accountIdx, message.Emoji->EmojiID);
}

template<class Message, class Entry>
void PostAndTell(ClubCall& own, Entry entry, std::shared_ptr<Entry> Message::*place) {
    entry.ClubRole = own.club.FindMember(entry.AccountIdx)->role;
    Message message;
    message.account_idx = entry.AccountIdx;
    message.IgnoreFrame = true;
    message.*place = own.Post(std::move(entry));
    own.Tell(message);
}

}  // namespace

void SendIntoChannel(Connection& connection, int64_t club, std::shared_ptr<Record> notice) {
    std::optional<JoinedChannel>& channel = connection.clubs.channel;
    if (!channel || channel->club != club) return;
    if (channel->isOpen) connection.Send(std::move(notice), 0, GroupOf(club));
    else if (channel->held.size() < MostHeldNotices) channel->held.push_back(std::move(notice));
    else connection.Close("The club channel was never opened");
}

bool IsInChannel(GameServer& server, int64_t account) {
    const Connection* connection = server.ConnectionOf(account);
    return connection && connection->clubs.channel;
}

// A client closes this connection for every match, and a newer connection may have replaced it.
void NoteClosedConnection(Transaction& transaction, int64_t account) {
    const std::optional<Person> person = transaction.World().FindPerson(account);
    if (!person || person->Presence(transaction.server) != eUserOnOffState::Disconnected) return;
    if (ClubCall* own = transaction.OpenClub(person->user.club_idx))
        own->TellOfPresence(account, eUserOnOffState::Disconnected);
}

void PostChatLine(ClubCall& own, int64_t member, std::string text) {
    auto line = own.NewEntry<Channel::Chat>(Channel::eChat::Chat, member);
    line.Msg = std::move(text);
    PostAndTell(own, line, &Channel::C2C_Chat::Chat);
}

void PostEmoji(ClubCall& own, int64_t member, int32_t emoji) {
    auto entry = own.NewEntry<Channel::Emoji>(Channel::eChat::Emoji, member);
    entry.EmojiID = emoji;
    PostAndTell(own, entry, &Channel::C2C_Emoji::Emoji);
}

void AddClubChannelHandlers(HandlerTable& table) {
    using Channel::GetMessgeList, Channel::GetNewPlayerMessageList;
    table.Add<Channel::Join>(Handle);
    table.Add<GetMessgeList>(AnswerFromSnapshot<GetMessgeList, &JoinedChannel::history>);
    table.Add<GetNewPlayerMessageList>(AnswerFromSnapshot<GetNewPlayerMessageList, &JoinedChannel::newCards>);
    table.Add<Channel::GetFriendlyMatchList>(Handle);
    table.Add<Channel::C2C_Chat>(Handle);
    table.Add<Channel::C2C_Emoji>(Handle);
}

}  // namespace Server
