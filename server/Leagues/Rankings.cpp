#include "server/Leagues/Rankings.h"

#include <map>

#include "Script/Data/Tables/LeagueTables.h"
#include "Script/Records/GameConfig.h"
#include "engine/reflect/Describe.h"
#include "server/Transaction.h"
#include "server/World/World.h"
#include "server/World/WorldRules.h"

DESCRIBE(Server::RankedRanking)
DESCRIBE(Server::WorldRanking)

namespace Server {
namespace {

// By index. An index that is none of a club, as 0, reads as an empty record.
std::map<int64_t, pd_ClubInfoBase> ClubDirectory(Transaction& transaction) {
    std::map<int64_t, pd_ClubInfoBase> clubs;
    for (const ClubRecord& club : transaction.World().RankedClubs()) clubs[club.Idx()] = club.info;
    return clubs;
}

template<class Entry> void ShowUser(Entry& entry, const pd_User& user, const pd_ClubInfoBase& club) {
    entry.account_idx = user.account_idx;
    entry.nickname = user.nickname;
    entry.equip_icon_idn = user.equip_icon_idn;
    entry.equip_frame_idn = user.equip_frame_idn;
    entry.wc_prev_rank = user.wc_prev_rank;
    entry.wc_prev_reward = user.wc_prev_reward;
    entry.club_name = club.name;
    entry.club_logo = club.logo;
}

template<class Ranking> void Anonymise(Transaction& transaction, int64_t account) {
    WorldStore world = transaction.World();
    for (int64_t season : world.ResultSeasons(Ranking::Kind)) {
        Ranking ranking = world.FindResult<Ranking>(season).value();
        auto* entry = FindBy(ranking.entries, &Ranking::Entry::account_idx, account);
        if (!entry) continue;
        ShowUser(*entry, ErasedUser(account), {});
        world.SaveResult(Ranking::Kind, season, ranking);
    }
}

}  // namespace

RankedRanking RankedRanking::Of(Transaction& transaction, int32_t season) {
    if (auto frozen = transaction.World().FindResult<RankedRanking>(season)) return std::move(*frozen);
    auto clubs = ClubDirectory(transaction);
    RankedRanking ranking;
    for (const Person& person : transaction.World().ByRankedPoints(season, transaction.now)) {
        Entry entry;
        ShowUser(entry, person.Shown(transaction.now), clubs[person.user.club_idx]);
        entry.season_idn = season;
        entry.rp = person.rankedPoints;
        const bool isTied = !ranking.entries.empty() && ranking.entries.back().rp == entry.rp;
        entry.rank = isTied ? ranking.entries.back().rank : std::ssize(ranking.entries) + 1;
        ranking.entries.push_back(std::move(entry));
    }
    return ranking;
}

WorldRanking WorldRanking::Of(Transaction& transaction, int32_t season) {
    if (auto frozen = transaction.World().FindResult<WorldRanking>(season)) return std::move(*frozen);
    auto clubs = ClubDirectory(transaction);
    WorldRanking ranking;
    for (const Person& person : transaction.World().ByTrophies(season, LeastTrophies(), transaction.now)) {
        Entry& entry = ranking.entries.emplace_back();
        const pd_User user = person.Shown(transaction.now);
        ShowUser(entry, user, clubs[user.club_idx]);
        entry.season_idn = season;
        entry.rank = std::ssize(ranking.entries);
        entry.elo_point = user.elo_point;
        entry.equip_uniform_idn = person.uniform;
        entry.clubleague_trophy = clubs[user.club_idx].clubleague_trophy;
        entry.is_buy_pass = user.is_goldenpass;
        entry.last_updated_at = person.trophiesAt;
    }
    return ranking;
}

int WorldRanking::LeastTrophies() {
    return Table<LeagueInfoTable>().Get_LeagueByIDN(TheWorldRules().WorldRankLeague)->CutLine;
}

bool WorldRanking::IsListed(const Entry& entry) {
    return entry.rank <= GameConfig::WorldClassRankingAllowTopOrder() &&
           entry.elo_point >= GameConfig::WorldClassCutLine();
}

void AnonymiseInRankings(Transaction& transaction, int64_t account) {
    Anonymise<RankedRanking>(transaction, account);
    Anonymise<WorldRanking>(transaction, account);
}

}  // namespace Server
