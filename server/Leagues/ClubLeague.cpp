#include "server/Leagues/ClubLeague.h"

#include "Script/Data/Tables/ClubTables.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Network/Messages/Matches.h"
#include "engine/reflect/Describe.h"
#include "server/Handlers.h"
#include "server/World/ComputerAccounts.h"
#include "server/World/World.h"
#include "server/World/WorldRules.h"

DESCRIBE(Server::LeagueWeek::Player)
DESCRIBE(Server::LeagueWeek::Entry)
DESCRIBE(Server::LeagueWeek)

namespace Server {
namespace {

using Entry = LeagueWeek::Entry;
using Player = LeagueWeek::Player;

LeagueWeek LoadWeek(Transaction& transaction, int64_t index) {
    return transaction.World().FindResult<LeagueWeek>(index).value_or(LeagueWeek());
}

Entry* EntryOf(LeagueWeek& week, int64_t club) { return FindBy(week.entries, &Entry::club, club); }

bool IsSettled(Transaction& transaction, int64_t week) {
    return week < LeagueCalendar::At(CalendarTime(transaction)).week;
}

// Empty for a club that has not entered.
Extensions::ClubGroups GroupOf(LeagueWeek& week, int64_t club) {
    const Entry* own = EntryOf(week, club);
    std::vector<pd_ClubLeagueGroup> group;
    for (const Entry& entry : week.entries) {
        if (!own || entry.group != own->group) continue;
        pd_ClubLeagueGroup& rival = group.emplace_back();
        rival.club_idx = entry.club;
        rival.club_name = entry.name;
        rival.club_thumb = static_cast<int32_t>(entry.logo);
        rival.win_count = entry.Statistics().total_win_count;
    }
    return SharedList(group);
}

template<class Counts> void AddResult(Counts& counts, pe_GameResult result) {
    ++(result == pe_GameResult::Win ? counts.wins : result == pe_GameResult::Lose ? counts.losses : counts.draws);
}

void CountResult(Transaction& transaction, Entry& entry, int64_t account, pe_GameResult result) {
    Player* player = FindBy(entry.players, &Player::idx, account);
    if (!player) {
        player = &entry.players.emplace_back();
        player->idx = account;
    }
    AddResult(*player, result);
    ClubCall* own = transaction.OpenClub(entry.club);
    if (Member* member = own ? own->club.FindMember(account) : nullptr) AddResult(*member, result);
}

bool MayPlayThisWeek(const Member& member, const LeagueCalendar& calendar) {
    return member.joinedAt <= calendar.weekStart + LeagueCalendar::PlayOpens;
}

void SettleEntry(Transaction& transaction, int64_t weekIndex, const Entry& entry, int rank) {
    const StaticData::sd_ClubLeague& league = *Table<ClubLeagueTable>().Get_LeagueByPoint(entry.trophies);
    for (const Player& player : entry.players) {
        const std::optional<Person> person = transaction.World().FindPerson(player.idx);
        if (!person || person->isComputer) continue;
        LeagueReward& reward = transaction.Open(player.idx)->account.club.leagueRewards.emplace_back();
        reward.club = entry.club;
        reward.week = weekIndex;
        reward.clubLeague = league.ClubLeagueUIDN;
        reward.rank = rank;
        reward.wins = player.wins;
    }
    const int gain = KXUtil::GetClubLeaguePoint(league, rank, entry.Statistics().total_win_count);
    ClubCall* own = transaction.OpenClub(entry.club);
    if (!own || gain == 0) return;
    pd_ClubInfoBase& info = own->club.info;
    info.clubleague_trophy += gain;
    info.highest_clubleague_trophy = std::max(info.highest_clubleague_trophy, info.clubleague_trophy);
    own->club.trophiesSeq = transaction.Store().NextSeq();
}

// ---- requests

ClubLeagueInfoRequestAck Handle(Call& call, const ClubLeagueInfoRequest&) {
    const LeagueCalendar calendar = LeagueNow(call.transaction);
    ClubLeagueInfoRequestAck ack;
    ack.now_state = calendar.state;
    ack.state_change_at = calendar.stateEnd;
    ack.last_played_at = call.account.club.lastLeagueMatchAt;
    if (const ClubCall* own = call.transaction.OpenClub(call.account.club.idx))
        ack.clubleague_reserved_idx = own->club.info.reserved_clubleague_idx;
    LeagueWeek week = LoadWeek(call.transaction, calendar.week);
    ack.group_info = GroupOf(week, call.account.club.idx);
    return ack;
}

ClubLeagueReserveAck Handle(Call& call, const ClubLeagueReserve&) {
    ClubRecord& club = ClubCall::Of(call, eClubRole::Elder).club;
    const LeagueCalendar calendar = LeagueNow(call.transaction);
    ClubLeagueReserveAck ack;
    ack.is_already_reserved = club.info.reserved_clubleague_idx == calendar.week;
    if (ack.is_already_reserved) return ack;
    if (calendar.state != eClubLeagueState::Reserve || std::ssize(club.members) < TheWorldRules().LeagueMembers ||
        call.transaction.World().HasResult(LeagueWeek::Kind, calendar.week))
        throw Refusal(PacketErrorCode::ClubPermissionDenied);
    club.info.reserved_clubleague_idx = calendar.week;
    ack.is_success = true;
    return ack;
}

ClubLeaguePreSeasonGroupInfoAck Handle(Call& call, const ClubLeaguePreSeasonGroupInfo& request) {
    LeagueWeek week = LoadWeek(call.transaction, request.request_clubleague_idx);
    ClubLeaguePreSeasonGroupInfoAck ack;
    ack.group_info = GroupOf(week, call.account.club.idx);
    return ack;
}

ClubLeagueProgressInfoAck Handle(Call& call, const ClubLeagueProgressInfo& request) {
    Transaction& transaction = call.transaction;
    LeagueWeek week =
        LoadWeek(transaction, request.request_season_idn ? request.request_season_idn : LeagueNow(transaction).week);
    ClubLeagueProgressInfoAck ack;
    const Entry* entry = EntryOf(week, call.account.club.idx);
    if (!entry) return ack;
    for (const Player& player : entry->players) {
        const pd_User user = ShownUser(transaction, player.idx);
        pd_ClubLeagueUserProgress progress;
        progress.account_idx = player.idx;
        progress.nickname = user.nickname;
        progress.UseThumbIDN = user.equip_icon_idn;
        progress.UseFrameIDN = user.equip_frame_idn;
        progress.win_count = player.wins;
        progress.play_count = player.wins + player.losses + player.draws;
        ack.result.push_back(Shared(progress));
    }
    return ack;
}

ClubLeagueRankingAck Handle(Call& call, const ClubLeagueRanking&) {
    ClubLeagueRankingAck ack;
    for (const ClubRecord& club : call.transaction.World().RankedClubs()) {
        if (club.info.clubleague_ranking > TheWorldRules().ClubRankingPlaces) break;
        pd_ClubLeagueRanking row;
        row.club_idx = club.Idx();
        row.club_name = club.info.name;
        row.club_logo = club.info.logo;
        row.now_rank = club.info.clubleague_ranking;
        row.now_trophy = club.info.clubleague_trophy;
        row.previous_rank = club.previousRank ? club.previousRank : row.now_rank;
        row.previous_trophy = club.previousTrophies;
        row.reach_idx = club.trophiesSeq;
        ack.ranking_data.push_back(Shared(row));
    }
    return ack;
}

}  // namespace

pd_ClubStats LeagueWeek::Entry::Statistics() const {
    pd_ClubStats sums;
    sums.player_count = static_cast<int32_t>(players.size());
    for (const Player& player : players) {
        sums.total_win_count += player.wins;
        sums.total_lose_count += player.losses;
        sums.total_draw_count += player.draws;
    }
    sums.total_play_count = sums.total_win_count + sums.total_lose_count + sums.total_draw_count;
    return sums;
}

// ---- the steps of the week

void SettleLeagueWeek(Transaction& transaction) {
    const LeagueCalendar calendar = LeagueCalendar::At(transaction.now);
    for (const ClubRecord& ranked : transaction.World().RankedClubs()) {
        ClubRecord& club = transaction.OpenClub(ranked.Idx())->club;
        club.previousRank = ranked.info.clubleague_ranking;
        club.previousTrophies = club.info.clubleague_trophy;
        if (club.isComputerRun) club.info.reserved_clubleague_idx = calendar.week;
    }
    LeagueWeek ended = LoadWeek(transaction, calendar.week - 1);
    for (const Entry& entry : ended.entries)
        SettleEntry(transaction, calendar.week - 1, entry,
                    Extensions::Get_ClubGroupRank(GroupOf(ended, entry.club), entry.club));
}

// As few groups as will do, of even size, the strongest clubs together.
void CloseLeagueEntries(Transaction& transaction) {
    const int64_t index = LeagueCalendar::At(transaction.now).week;
    LeagueWeek week;
    for (const ClubRecord& club : transaction.World().RankedClubs()) {
        if (club.info.reserved_clubleague_idx != index) continue;
        Entry& entry = week.entries.emplace_back();
        entry.club = club.Idx();
        entry.name = club.info.name;
        entry.logo = club.info.logo;
        entry.trophies = club.info.clubleague_trophy;
    }
    const auto divideUp = [](ptrdiff_t a, ptrdiff_t b) { return (a + b - 1) / b; };
    auto next = week.entries.begin();
    for (auto groups = divideUp(std::ssize(week.entries), TheWorldRules().LeagueGroupClubs); groups > 0; --groups)
        for (auto places = divideUp(week.entries.end() - next, groups); places > 0; --places)
            (next++)->group = static_cast<int32_t>(groups);
    transaction.World().SaveResult(LeagueWeek::Kind, index, week);
}

void OpenLeaguePlay(Transaction& transaction) {
    for (const Entry& entry : LoadWeek(transaction, LeagueCalendar::At(transaction.now).week).entries) {
        ClubCall* own = transaction.OpenClub(entry.club);
        if (!own) continue;
        own->club.info.pre_clubleague_trophy = own->club.info.clubleague_trophy;
        for (Member& member : own->club.members) member.wins = member.losses = member.draws = 0;
    }
}

void PlayComputerMembers(Transaction& transaction) {
    const LeagueCalendar calendar = LeagueCalendar::At(transaction.now);
    LeagueWeek week = LoadWeek(transaction, calendar.week);
    if (calendar.state != eClubLeagueState::Playable || week.entries.empty()) return;
    const WorldRules& rules = TheWorldRules();
    for (Entry& entry : week.entries) {
        ClubCall* own = transaction.OpenClub(entry.club);
        if (!own) continue;
        Random dice = ComputerDice(transaction, ComputerDraw::LeagueDay, entry.club, transaction.now.ToUnix());
        int players = 0;
        // The first ComputerLeaguePlayers computer members may play, each with a chance of ComputerPlayPercent.
        for (const Member& member : own->club.members) {
            if (!member.isComputer || !MayPlayThisWeek(member, calendar) || ++players > rules.ComputerLeaguePlayers ||
                dice.Below(100) >= rules.ComputerPlayPercent)
                continue;
            CountResult(transaction, entry, member.idx,
                        dice.Below(100) < rules.ComputerWinPercent ? pe_GameResult::Win : pe_GameResult::Lose);
        }
    }
    transaction.World().SaveResult(LeagueWeek::Kind, calendar.week, week);
}

LeagueCalendar LeagueNow(Transaction& transaction) {
    LeagueCalendar calendar = LeagueCalendar::At(HorizonOf(transaction.now));
    if (IsSettled(transaction, calendar.week)) calendar.state = eClubLeagueState::Close;
    return calendar;
}

int32_t ClubRank(Transaction& transaction, int64_t club) {
    for (const ClubRecord& ranked : transaction.World().RankedClubs())
        if (ranked.Idx() == club) return ranked.info.clubleague_ranking;
    return 0;
}

pd_ClubStats LeagueStatistics(Transaction& transaction, int64_t club) {
    const LeagueCalendar calendar = LeagueNow(transaction);
    LeagueWeek week = LoadWeek(transaction, calendar.week - (calendar.state < eClubLeagueState::Playable ? 1 : 0));
    const Entry* entry = EntryOf(week, club);
    return entry ? entry->Statistics() : pd_ClubStats();
}

// ---- matches

bool MayPlayClubLeague(const Call& call) {
    const ClubState& state = call.account.club;
    const LeagueCalendar calendar = LeagueNow(call.transaction);
    ClubCall* own = call.transaction.OpenClub(state.idx);
    return own && calendar.state == eClubLeagueState::Playable &&
           own->club.info.reserved_clubleague_idx == calendar.week &&
           MayPlayThisWeek(*own->club.FindMember(call.account.idx), calendar) &&
           state.lastLeagueMatchAt < call.Horizon().Date();
}

void BeginClubLeagueMatch(Call& call, RunningMatch& match) {
    match.leagueWeek = LeagueNow(call.transaction).week;
    match.leagueClub = call.account.club.idx;
    call.account.club.lastLeagueMatchAt = call.Horizon();
}

void CountClubLeagueMatch(Call& call, const RunningMatch& match, pe_GameResult result) {
    call.Count(eAchievementCondition::ClubLeaguePlay);
    call.Count(eAchievementCondition::ClubLeagueWin, result == pe_GameResult::Win);
    LeagueWeek week = LoadWeek(call.transaction, match.leagueWeek);
    Entry* entry = EntryOf(week, match.leagueClub);
    if (!entry || IsSettled(call.transaction, match.leagueWeek)) return;
    CountResult(call.transaction, *entry, call.account.idx, result);
    call.transaction.World().SaveResult(LeagueWeek::Kind, match.leagueWeek, week);
}

void AddClubLeagueHandlers(HandlerTable& table) {
    table.Add<ClubLeagueInfoRequest>(Handle);
    table.Add<ClubLeagueReserve>(Handle);
    table.Add<ClubLeaguePreSeasonGroupInfo>(Handle);
    table.Add<ClubLeagueProgressInfo>(Handle);
    table.Add<ClubLeagueRanking>(Handle);
}

}  // namespace Server
