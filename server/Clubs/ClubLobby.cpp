// An account's standing towards clubs, and the searches for clubs and for players.
#include "Script/Network/Messages/Clubs.h"
#include "server/Clubs/CardRequests.h"
#include "server/Handlers.h"
#include "server/Leagues/ClubLeague.h"
#include "server/World/WorldRules.h"

namespace Server {
namespace {

using ClubList = std::vector<std::shared_ptr<pd_Club>>;

// The first so many of the clubs that fit: people's clubs before the computer's, then the nearest in strength.
template<class Fits> ClubList ListClubs(Call& call, int most, Fits fits) {
    std::vector<ClubRecord> clubs = call.transaction.World().RankedClubs();
    std::ranges::stable_sort(clubs, {}, [&](const ClubRecord& club) {
        return std::pair(club.isComputerRun, std::abs(club.info.point - call.account.match.elo_point));
    });
    ClubList list;
    for (const ClubRecord& club : clubs)
        if (std::ssize(list) < most && fits(club)) list.push_back(Shared(club.Listed()));
    return list;
}

std::shared_ptr<pd_Club> FindClub(Call& call, int64_t idx) {
    for (const ClubRecord& club : call.transaction.World().RankedClubs())
        if (club.Idx() == idx) return Shared(club.Listed());
    return nullptr;
}

ClubList ClubsOfAsks(Call& call, ClubAsk::Kind kind) {
    const std::vector<ClubAsk> asks = call.transaction.World().AsksOfAccount(call.account.idx, kind);
    if (asks.empty()) return {};
    const std::vector<ClubRecord> clubs = call.transaction.World().RankedClubs();
    ClubList list;
    for (const ClubAsk& ask : asks)
        list.emplace_back(Shared(std::ranges::find(clubs, ask.club, &ClubRecord::Idx)->Listed()))->dt = ask.at;
    return list;
}

bool CouldJoin(const Call& call, const ClubRecord& club) {
    return club.info.type != eClubType::Closed && !club.IsFull() && club.Idx() != call.account.club.idx &&
           call.account.match.elo_point >= club.info.required_elo;
}

// At the player's first visit, a club that the computer runs invites him.
ClubActiveAck Handle(Call& call, const ClubActive&) {
    Account& account = call.account;
    if (std::exchange(account.user.ClubActive, true) || account.club.idx != 0 || account.user.RefuseInvitation)
        return {};
    const ClubList inviting =
        ListClubs(call, 1, [&](const ClubRecord& club) { return club.isComputerRun && CouldJoin(call, club); });
    for (const auto& club : inviting) call.transaction.OpenClub(club->club_idx)->Invite(account.idx);
    return {};
}

ClubLobbyAck Handle(Exchange& exchange, const ClubLobby&) {
    Call& call = exchange.Caller();
    ClubState& state = call.account.club;
    ClubLobbyAck ack;
    ack.club_idx = state.idx;
    ack.reset_request_cards_at = state.mayRequestAt;
    ack.reset_donate_cards_at = call.account.nextDayAt;
    ack.daily_donate_count = Shared(state.donatedToday);
    ack.create_cooldown = call.SecondsUntil(state.mayFoundAt);
    ack.is_weeklyend_event = HasWeekendRequest(call);
    ack.invite = ClubsOfAsks(call, ClubAsk::Kind::Invitation);
    ack.join_reqest = ClubsOfAsks(call, ClubAsk::Kind::Application);
    if (ClubCall* own = call.transaction.OpenClub(state.idx);
        own && own->club.FindMember(call.account.idx)->role >= eClubRole::Elder)
        ack.join_request_users = own->Applicants();
    if (!call.IsBanned()) {
        if (state.notice) ack.noti = Shared(*std::exchange(state.notice, std::nullopt));
        if (state.unseenCards.count > 0) ack.receive_info = Shared(std::exchange(state.unseenCards, {}));
    }
    call.transaction.AfterCommit([&session = exchange.connection.clubs, isWeekend = ack.is_weeklyend_event] {
        session.knowsClubState = true;
        session.mayAskForEpic = isWeekend;
    });
    return ack;
}

ClubRefuseInvitationAck Handle(Call& call, const ClubRefuseInvitation& request) {
    call.account.user.RefuseInvitation = request.refuse_invitation;
    return {};
}

// A client asks for this list when it hears that it has been removed from its club.
ClubRecommendedListAck Handle(Call& call, const ClubRecommendedList&) {
    if (call.account.club.idx == 0) call.account.club.notice.reset();
    ClubRecommendedListAck ack;
    ack.recommanded = ListClubs(call, TheWorldRules().RecommendedClubs,
                                [&](const ClubRecord& club) { return CouldJoin(call, club); });
    return ack;
}

ClubSearchFilterAck Handle(Call& call, const ClubSearchFilter& filter) {
    ClubSearchFilterAck ack;
    // The client repeats a search by tag in this form when it refreshes its list.
    if (const auto uid = pd_Common::GetTypedUID(filter.club_name)) {
        if (const auto club = FindClub(call, *uid)) ack.club_list = {club};
        return ack;
    }
    const std::string namePart = Lower(filter.club_name);
    ack.club_list = ListClubs(call, TheWorldRules().SearchResults, [&](const ClubRecord& club) {
        const pd_ClubInfoBase& info = club.info;
        return info.type != eClubType::Closed && Lower(info.name).find(namePart) != std::string::npos &&
               (filter.location == eLocation::ANY || filter.location == info.location) &&
               std::ssize(club.members) >= filter.member_min && std::ssize(club.members) <= filter.member_max &&
               info.point >= filter.point && info.clubleague_trophy >= filter.club_league_point &&
               (!filter.required_elo || call.account.match.elo_point >= info.required_elo);
    });
    return ack;
}

ClubSearchTagAck Handle(Call& call, const ClubSearchTag& request) {
    ClubSearchTagAck ack;
    ack.club_info = FindClub(call, request.club_idx);
    return ack;
}

ClubInfoRequestAck Handle(Call& call, const ClubInfoRequest& request) {
    ClubInfoRequestAck ack;
    ack.club_info = FindClub(call, request.club_idx);
    ack.club_stats = Shared(LeagueStatistics(call.transaction, request.club_idx));
    return ack;
}

std::shared_ptr<pd_AnyMember> FoundUser(Call& call, const Person& person) {
    auto user = std::make_shared<pd_AnyMember>();
    static_cast<pd_User&>(*user) = person.Shown(call.now);
    if (const ClubCall* his = call.transaction.OpenClub(user->club_idx)) user->club_name = his->club.info.name;
    user->is_online = person.Presence(call.transaction.server);
    return user;
}

ClubUserSearchAck Handle(Call& call, const ClubUserSearch& request) {
    ClubCall::Of(call, eClubRole::Member);
    const int page = TheWorldRules().SearchResults;
    const int64_t skipped = int64_t{std::max(request.page_idx, 0)} * page;
    ClubUserSearchAck ack;
    for (const Person& person : call.transaction.World().SearchWithoutClub(request.nickname, call.now, skipped, page))
        ack.users.push_back(FoundUser(call, person));
    return ack;
}

ClubUserSearchTagAck Handle(Call& call, const ClubUserSearchTag& request) {
    ClubCall::Of(call, eClubRole::Member);
    ClubUserSearchTagAck ack;
    if (const auto person = call.transaction.World().FindPerson(request.account_idx);
        person && person->bannedUntil <= call.now)
        ack.user = FoundUser(call, *person);
    return ack;
}

}  // namespace

void AddClubLobbyHandlers(HandlerTable& table) {
    table.Add<ClubActive>(Handle);
    table.Add<ClubLobby>(Handle);
    table.Add<ClubRefuseInvitation>(Handle);
    table.Add<ClubRecommendedList>(Handle);
    table.Add<ClubSearchFilter>(Handle);
    table.Add<ClubSearchTag>(Handle);
    table.Add<ClubInfoRequest>(Handle);
    table.Add<ClubUserSearch>(Handle);
    table.Add<ClubUserSearchTag>(Handle);
}

}  // namespace Server
