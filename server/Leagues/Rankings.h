#pragma once
// The two rankings of accounts. While a season runs its ranking is worked out from the people; at its end it is frozen
// and stored, and rewards follow the frozen one.
#include "Script/Records/Rankings.h"
#include "server/Store/WorldStore.h"

namespace Server {

class Transaction;

// All who have finished a match in a ranked season. Equal points share a rank.
struct RankedRanking : Record {
    static constexpr ResultKind Kind = ResultKind::Ranked;
    using Entry = pd_VexorLeagueRankingData;
    static RankedRanking Of(Transaction& transaction, int32_t season);

    std::vector<Entry> entries;
    FIELDS(entries)
};

// All who are high enough to have a world rank. Ranks run from 1 without ties; only the first part is listed.
struct WorldRanking : Record {
    static constexpr ResultKind Kind = ResultKind::World;
    using Entry = pd_WorldClassRankingData;
    static WorldRanking Of(Transaction& transaction, int32_t season);
    static int LeastTrophies();
    static bool IsListed(const Entry& entry);

    std::vector<Entry> entries;
    FIELDS(entries)
};

template<class Ranking> const typename Ranking::Entry* PlaceIn(const Ranking& ranking, int64_t account) {
    return FindBy(ranking.entries, &Ranking::Entry::account_idx, account);
}

// Leaves an erased account its ranks in all frozen rankings, but nothing that tells who it was.
void AnonymiseInRankings(Transaction& transaction, int64_t account);

}  // namespace Server
