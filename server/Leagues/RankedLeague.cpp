#include "server/Leagues/RankedLeague.h"

#include "Script/Data/Tables/LeagueTables.h"
#include "Script/Network/Messages/Matches.h"
#include "Script/Records/GameConfig.h"
#include "server/Economy/Cards.h"
#include "server/Handlers.h"
#include "server/Leagues/Rankings.h"
#include "server/ServerRules.h"

namespace Server {
namespace {

using Season = StaticData::sd_VexorLeagueSeason;
using Bench = OrderedMap<int32_t, int64_t>;

struct BenchGroup {
    eGroupPosition position;
    Bench pd_VexorLeagueBenchSlot::*stored;
    Bench VexorLeagueLineUpSetAll::*requested;
};
constexpr BenchGroup BenchGroups[] = {
    {eGroupPosition::Pitcher, &pd_VexorLeagueBenchSlot::pitcher_seqs, &VexorLeagueLineUpSetAll::benche_pitcher_seqs},
    {eGroupPosition::Catcher, &pd_VexorLeagueBenchSlot::catcher_seqs, &VexorLeagueLineUpSetAll::benche_catcher_seqs},
    {eGroupPosition::InFielder, &pd_VexorLeagueBenchSlot::infield_seqs, &VexorLeagueLineUpSetAll::benche_infield_seqs},
    {eGroupPosition::OutFielder, &pd_VexorLeagueBenchSlot::outfield_seqs,
     &VexorLeagueLineUpSetAll::benche_outfield_seqs},
};

const Season* RunningOrNextSeason(const Call& call) { return Table<VexorLeagueTable>().GetSeason(call.Horizon()); }

eVexorLeagueStateType StateOf(const Call& call) {
    const Season* season = RunningOrNextSeason(call);
    if (!season || !call.IsDue(season->VexorLeagueSeasonStartTime)) return eVexorLeagueStateType::SeasonClosed;
    return call.IsDue(season->VexorLeagueCalculateTime) ? eVexorLeagueStateType::SeasonCalculate
                                                        : eVexorLeagueStateType::SeasonProgress;
}

bool IsOf(const OwnedCard& card, eGroupPosition position) { return CardRow(card.idn).GroupPosition == position; }

std::vector<int32_t> OpenSlots(const RankedState& ranked) {
    std::vector<int32_t> open;
    for (const auto& slot : Table<VexorLeagueTable>().m_Slots)
        if (slot.SlotType == eVexorLeagueBenchSlotType::Default || Contains(ranked.boughtSlots, slot.SlotIDN))
            open.push_back(slot.SlotIDN);
    std::ranges::sort(open);
    return open;
}

// Between two seasons the lobby and the ranking show the one that has ended.
RankedRanking ShownRanking(Call& call) {
    const Season* latest = LatestRankedSeason(call);
    return latest ? RankedRanking::Of(call.transaction, latest->VexorLeagueSeasonIDN) : RankedRanking();
}

void NoteSeasonsReward(Call& call) {
    RankedState& ranked = call.account.ranked;
    if (ranked.matches == 0 || ranked.settled) return;
    const auto ranking = call.transaction.World().FindResult<RankedRanking>(ranked.season);
    ranked.settled = ranking.has_value();
    const RankedRanking::Entry* place = ranking ? PlaceIn(*ranking, call.account.idx) : nullptr;
    const auto* row = place ? Table<VexorLeagueTable>().RewardFor(place->rank, std::ssize(ranking->entries)) : nullptr;
    if (!row) return;
    RankedReward& reward = ranked.unpaid.emplace_back();
    reward.rewardIdn = row->IDN;
    reward.rank = place->rank;
    reward.points = place->rp;
    reward.members = std::ssize(ranking->entries);
}

void Tell(const RankedNews& news, VexorLeagueLobbyAck& ack) {
    ack.is_season_first = news.seasonOpens;
    if (news.reward.rewardIdn == 0) return;
    ack.reward_idn = news.reward.rewardIdn;
    ack.prev_rank = news.reward.rank;
    ack.prev_rank_point = news.reward.points;
    ack.total_member_count = news.reward.members;
}

// The first request over a new connection is one whose answer may have been lost with the old one.
bool IsAskedAgain(const Exchange& exchange, const RankedNews& told) {
    constexpr TimeSpan LongestReconnection = TimeSpan::Minutes(2);
    return exchange.connection.requests == 1 && exchange.transaction.now - told.at < LongestReconnection;
}

VexorLeagueSeasonRankingGetAck Handle(Call& call, const VexorLeagueSeasonRankingGet&) {
    std::vector<RankedRanking::Entry> entries = ShownRanking(call).entries;
    VexorLeagueSeasonRankingGetAck ack;
    ack.total_member_count = std::ssize(entries);
    entries.resize(std::min(entries.size(), static_cast<size_t>(GameConfig::VexorLeagueRankingAllowTopOrder())));
    ack.weekly_rank = SharedList(entries);
    return ack;
}

VexorLeagueLobbyAck Handle(Exchange& exchange, const VexorLeagueLobby&) {
    Call& call = exchange.Caller();
    RankedState& ranked = call.account.ranked;
    VexorLeagueLobbyAck ack;
    ack.vexorleague_lineup = std::make_shared<pd_VexorLeagueLineup>();
    ack.vexorleague_lineup->slot_pitcher_seqs = ranked.rotation;
    ack.vexorleague_bench = Shared(ranked.bench);
    ack.play_count = ranked.matches;
    ack.used_pitchers_seq = ranked.restingPitchers;
    ack.available_bench_slots = OpenSlots(ranked);
    const RankedRanking ranking = ShownRanking(call);
    const RankedRanking::Entry* place = PlaceIn(ranking, call.account.idx);
    ack.current_rp = place ? place->rp : 0;
    ack.current_rank = place ? place->rank : -1;
    ack.total_member_count = std::ssize(ranking.entries);
    // A client that resumes a match reads only the squad, so a reward would go unseen.
    if (call.account.runningMatch) return ack;

    ranked.visited = true;
    if (IsAskedAgain(exchange, ranked.told)) {  // what was paid is in the reconnection's totals
        Tell(ranked.told, ack);
        return ack;
    }
    ranked.told = RankedNews();
    ranked.told.at = call.now;
    if (StateOf(call) == eVexorLeagueStateType::SeasonProgress && !std::exchange(ranked.greeted, true)) {
        ranked.told.seasonOpens = true;
        ack.add_good = Shared(Goods(eGoodsType::GOLD, Rules().RankedWelcomeGold));
        call.Grant({{eGoodsType::GOLD, Rules().RankedWelcomeGold}});
    }
    // Only now: the client adds the welcome gold by itself, and then takes the reward's totals.
    if (!ranked.unpaid.empty()) {
        ranked.told.reward = ranked.unpaid.front();
        ranked.unpaid.erase(ranked.unpaid.begin());
        const auto& row = *Table<VexorLeagueTable>().GetReward(ranked.told.reward.rewardIdn);
        ack.result_rewards = call.Grant(ItemsOf(row));
    }
    Tell(ranked.told, ack);
    return ack;
}

void CheckRotation(Account& account, const VexorLeagueLineUpSetAll& request) {
    const std::vector<int64_t>& rotation = request.extra_pitcher_seqs;
    if (std::ssize(rotation) != Rules().RankedPitchers || !Contains(rotation, request.lineup->slot_player_seqs[0]))
        throw Refusal(PacketErrorCode::VexorLeagueLineupNotPitcher);
    for (int64_t seq : rotation) {
        if (!IsOf(OwnCard(account, seq), eGroupPosition::Pitcher))
            throw Refusal(PacketErrorCode::VexorLeagueLineupNotPitcher);
        if (std::ranges::count(rotation, seq) > 1) throw Refusal(PacketErrorCode::VexorLeagueLineupBadRequest);
    }
}

// Also outside a season, and with a resting pitcher as the starter: honest clients save such squads.
VexorLeagueLineUpSetAllAck Handle(Call& call, const VexorLeagueLineUpSetAll& request) {
    Account& account = call.account;
    if (!request.lineup || request.lineup->lineup_idn != eLineupType::VexorLeague)
        throw Bad("That is no ranked line-up");
    StoreLineup(account, *request.lineup);
    CheckRotation(account, request);
    account.ranked.rotation = request.extra_pitcher_seqs;

    std::vector<int32_t> freeSlots = OpenSlots(account.ranked);
    std::vector<int64_t> named = request.lineup->slot_player_seqs;
    std::ranges::copy(request.extra_pitcher_seqs, std::back_inserter(named));
    for (const BenchGroup& group : BenchGroups) {
        for (const auto& [slot, seq] : request.*group.requested) {
            if (!IsOf(OwnCard(account, seq), group.position) || Contains(named, seq) ||
                std::erase(freeSlots, slot) == 0)
                throw Refusal(PacketErrorCode::VexorLeagueLineupBadRequest);
            named.push_back(seq);
        }
        account.ranked.bench.*group.stored = request.*group.requested;
    }
    return {};
}

// A slot that can't be opened gets the unchanged state, because an error would lock the screen.
VexorLeagueBenchSlotOpenAck Handle(Call& call, const VexorLeagueBenchSlotOpen& request) {
    RankedState& ranked = call.account.ranked;
    const auto* next = Table<VexorLeagueTable>().NextOpenSlot(OpenSlots(ranked), eVexorLeagueBenchSlotType::Goods);
    if (next && next->SlotIDN == request.slot_idn && StateOf(call) == eVexorLeagueStateType::SeasonProgress) {
        call.Pay(next->GoodsType, next->GoodsValue);
        ranked.boughtSlots.push_back(next->SlotIDN);
    }
    VexorLeagueBenchSlotOpenAck ack;
    ack.result = call.GrantMerged({});
    ack.available_bench_slots = OpenSlots(ranked);
    return ack;
}

}  // namespace

void AdvanceRankedSeason(Call& call) {
    RankedState& ranked = call.account.ranked;
    NoteSeasonsReward(call);
    if (StateOf(call) == eVexorLeagueStateType::SeasonClosed) return;
    const int32_t season = RunningOrNextSeason(call)->VexorLeagueSeasonIDN;
    if (season <= ranked.season) return;
    ranked.season = season;
    ranked.points = ranked.matches = 0;
    ranked.greeted = ranked.settled = false;
    ranked.restingPitchers.clear();
    for (int32_t slot : std::exchange(ranked.boughtSlots, {}))
        for (const BenchGroup& group : BenchGroups) (ranked.bench.*group.stored).Remove(slot);
}

pd_VexorLeague RankedLeagueInfo(const Call& call) {
    pd_VexorLeague info;
    info.now_season_type = StateOf(call);
    if (const Season* season = RunningOrNextSeason(call)) {
        info.season_idn = season->VexorLeagueSeasonIDN;
        info.next_state_change_at =
            info.now_season_type == eVexorLeagueStateType::SeasonProgress    ? season->VexorLeagueCalculateTime
            : info.now_season_type == eVexorLeagueStateType::SeasonCalculate ? season->VexorLeagueSeasonEndTime
                                                                             : season->VexorLeagueSeasonStartTime;
    }
    info.is_vexorleague_first_enter = !call.account.ranked.visited;
    info.reward_exist = !call.account.ranked.unpaid.empty();
    if (info.reward_exist) info.reward_idn = call.account.ranked.unpaid.front().rewardIdn;
    info.admission_fees = Rules().RankedEntryFee;
    info.minimum_league = Rules().RankedLeague;
    info.minimum_pitchers = Rules().RankedPitchers;
    info.daily_play_count_limit = Rules().RankedMatchesADay;
    return info;
}

const Season* LatestRankedSeason(const Call& call) {
    const Season* latest = nullptr;
    for (const Season& season : Table<VexorLeagueTable>().m_Seasons)
        if (call.IsDue(season.VexorLeagueSeasonStartTime)) latest = &season;
    return latest;
}

bool HasRankedSeasonsLeft(DateTime now) { return Table<VexorLeagueTable>().GetSeason(now); }

// A stored rotation shows that the account has enough pitchers.
bool MayPlayRanked(const Call& call) {
    const Account& account = call.account;
    return StateOf(call) == eVexorLeagueStateType::SeasonProgress && account.HighestLeague() >= Rules().RankedLeague &&
           !account.ranked.rotation.empty() && account.goods.Get(eGoodsType::GOLD) >= Rules().RankedEntryFee &&
           account.ranked.matchesToday < Rules().RankedMatchesADay;
}

pd_Lineup NextRankedLineup(const Account& account) {
    const std::vector<int64_t>& rotation = account.ranked.rotation;
    pd_Lineup lineup = *account.Lineup(eLineupType::VexorLeague);
    const int64_t starter = rotation.at(static_cast<size_t>(account.ranked.matches) % rotation.size());
    // He takes the place of the stored pitcher, on the mound and at bat.
    std::ranges::replace(lineup.hitter_player_seqs, std::exchange(lineup.slot_player_seqs.at(0), starter), starter);
    return lineup;
}

std::vector<int64_t> BenchPlayers(const pd_VexorLeagueBenchSlot& bench) {
    std::vector<int64_t> players;
    for (const BenchGroup& group : BenchGroups)
        for (const auto& [slot, seq] : bench.*group.stored) players.push_back(seq);
    return players;
}

int CountRankedMatch(Call& call, int32_t season, int points, std::vector<int64_t> pitchers) {
    RankedState& ranked = call.account.ranked;
    // After the clock was set back, the running season may be an earlier one, or one that is frozen already.
    const Season* latest = LatestRankedSeason(call);
    if (ranked.season != season || !latest || latest->VexorLeagueSeasonIDN != season ||
        call.transaction.World().HasResult(RankedRanking::Kind, season))
        return 0;
    ++ranked.matches;
    ranked.restingPitchers = std::move(pitchers);
    const int change = std::max(points, -ranked.points);
    ranked.points += change;
    return change;
}

void AddRankedLeagueHandlers(HandlerTable& table) {
    table.Add<VexorLeagueLobby>(Handle);
    table.Add<VexorLeagueSeasonRankingGet>(Handle);
    table.Add<VexorLeagueLineUpSetAll>(Handle);
    table.Add<VexorLeagueBenchSlotOpen>(Handle);
}

}  // namespace Server
