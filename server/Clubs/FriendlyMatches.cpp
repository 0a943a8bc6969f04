#include "server/Clubs/FriendlyMatches.h"

#include "Script/Network/Messages/Clubs.h"
#include "Script/Records/Account.h"
#include "Script/Records/GameConfig.h"
#include "server/GameServer.h"
#include "server/Handlers.h"

namespace Server {
namespace {

using Channel::FriendlyMatch;

bool IsUnfinished(const FriendlyMatch& match) { return match.RoomState != eRoomState::GameEnd; }

FriendlyMatch* FindUnfinished(ClubCall* own, int64_t seq) {
    FriendlyMatch* match = own ? FindBy(own->club.friendlyMatches, &FriendlyMatch::Seq, seq) : nullptr;
    return match && IsUnfinished(*match) ? match : nullptr;
}

// The guest may have come by the room's code, from outside the club.
std::shared_ptr<Channel::FriendlyMatchInfo> SideOf(ClubCall& own, int64_t account) {
    const Person person = own.transaction.World().FindPerson(account).value();
    auto side = std::make_shared<Channel::FriendlyMatchInfo>();
    side->AccountIdx = account;
    side->TeamNickName = person.FeedName(own.transaction.now);
    side->TeamProfileIconIdn = person.user.equip_icon_idn;
    side->TeamProfileFrameIdn = person.user.equip_frame_idn;
    side->EloPoint = person.user.elo_point;
    if (const Member* member = own.club.FindMember(account)) side->ClubRole = member->role;
    return side;
}

template<class Notice> void TellOfMatch(ClubCall& own, const FriendlyMatch& match) {
    Notice notice;
    notice.Chat = Shared(match);
    notice.game_type = match.game_mode;
    own.Tell(notice);
}

ClubFriendlyMatchShareAck Handle(Call& call, const ClubFriendlyMatchShare& request) {
    ClubCall& own = ClubCall::Of(call, eClubRole::Member);
    Matchmaker::FriendlyRoom* room = call.transaction.server.Matchmaking().WaitingRoomOf(call.account.idx);
    if (!room || room->code != request.roomIdx) throw Refusal(PacketErrorCode::ClubCancelFriendlyMatch);
    if (room->shared) throw Refusal(PacketErrorCode::ClubAlreadyFriendlyMatchShare);

    const bool hasEqualLevels = room->mode->levels == MatchMode::Levels::Equal;
    FriendlyMatch& match = PostFriendlyMatch(
        own, call.account.idx, hasEqualLevels ? eGameMode::ClubFriendly : eGameMode::ClubFriendlyWithMyDeck);
    match.RoomIdx = room->code;
    match.ExpiredAt = call.now + TimeSpan::Seconds(room->endsAt - TheTransport().Now());
    for (const auto& server : room->hostsPings) {
        pd_ServerPingInfo ping;
        ping.region = server->region;
        ping.ping = server->ping;
        match.HomeTeam->ServerPingInfo.push_back(Shared(ping));
    }
    TellOfMatch<Channel::S2C_InviteFriendlyMatch>(own, match);
    call.transaction.AfterCommit([room, shared = SharedMatch{own.club.Idx(), match.Seq}] { room->shared = shared; });
    return {};
}

}  // namespace

FriendlyMatch& PostFriendlyMatch(ClubCall& own, int64_t host, eGameMode mode) {
    auto match = own.NewEntry<FriendlyMatch>(Channel::eChat::FriendlyMatch, host);
    match.Seq = own.transaction.Store().NextSeq();
    match.game_mode = mode;
    match.RoomState = eRoomState::Creating;
    match.HomeTeam = SideOf(own, host);
    own.club.friendlyMatches.push_back(match);
    KeepNewest(own.club.friendlyMatches, GameConfig::ClubFriendlyMatchMaxCount());
    return own.club.friendlyMatches.back();
}

void NoteSharedMatchBegun(Transaction& transaction, SharedMatch shared, int64_t guest) {
    ClubCall* own = transaction.OpenClub(shared.club);
    FriendlyMatch* match = FindUnfinished(own, shared.seq);
    if (!match) return;
    match->RoomState = eRoomState::Created;
    match->AwayTeam = SideOf(*own, guest);
    TellOfMatch<Channel::S2C_JoinFriendlyMatch>(*own, *match);
}

void NoteSharedMatchEnded(Transaction& transaction, const Room& room, const MatchOutcome& outcome) {
    const SharedMatch shared = room.Setup().shared.value();
    if (outcome.ending == MatchOutcome::Ending::NotCounted) return CancelSharedMatch(transaction, shared);
    ClubCall* own = transaction.OpenClub(shared.club);
    FriendlyMatch* match = FindUnfinished(own, shared.seq);
    if (!match) return;

    // The entry's home team is the host's, whichever side he has played.
    const Side host = room.SideOf(match->AccountIdx).value();
    Channel::S2C_EndGameFriendlyMatch notice;
    notice.Seq = shared.seq;
    notice.RoomState = match->RoomState = eRoomState::GameEnd;
    notice.GameGiveupType = match->GameGiveupType = outcome.giveUp;
    notice.HomeScore = match->HomeTeam->Score = room.Book().Sheet(host).score.Runs;
    notice.AwayScore = match->AwayTeam->Score = room.Book().Sheet(Other(host)).score.Runs;
    own->Tell(notice);
}

void CancelSharedMatch(Transaction& transaction, SharedMatch shared) {
    ClubCall* own = transaction.OpenClub(shared.club);
    if (!FindUnfinished(own, shared.seq)) return;
    std::erase_if(own->club.friendlyMatches, [&](const FriendlyMatch& match) { return match.Seq == shared.seq; });
    Channel::S2C_CancelFriendlyMatch notice;
    notice.Seq = shared.seq;
    own->Tell(notice);
}

void WithdrawSharedRoom(ClubCall& own, int64_t host) {
    Matchmaker& matchmaker = own.transaction.server.Matchmaking();
    const Matchmaker::FriendlyRoom* room = matchmaker.WaitingRoomOf(host);
    if (!room || !room->shared) return;
    CancelSharedMatch(own.transaction, *room->shared);
    own.transaction.AfterCommit([&matchmaker, host] { matchmaker.CloseFriendlyRoom(host); });
}

void DropUnfinishedMatches(Transaction& transaction) {
    for (int64_t idx : transaction.World().ClubIndexes())
        std::erase_if(transaction.OpenClub(idx)->club.friendlyMatches, IsUnfinished);
}

void AddFriendlyMatchHandlers(HandlerTable& table) { table.Add<ClubFriendlyMatchShare>(Handle); }

}  // namespace Server
