#include "Script/UI/Ranked/RankedRanks.h"

#include "Script/Data/Tables/LeagueTables.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Data/Texts/KXUtil_Text.h"
#include "Script/Records/GameConfig.h"

void RankedRanks::UpdateRankingData(Entries& entries, int64_t ownAccount) {
    std::ranges::stable_sort(entries, std::greater(),
                             [&](const auto& entry) { return std::pair(entry->rp, entry->account_idx == ownAccount); });
    for (size_t i = 0; i < entries.size(); ++i) {
        const bool isTied = i > 0 && entries[i]->rp == entries[i - 1]->rp;
        entries[i]->rank = isTied ? entries[i - 1]->rank : static_cast<int64_t>(i) + 1;
    }
}

std::string RankedRanks::Title(bool isOnSeason) {
    return Extensions::Get(isOnSeason ? eString::Vexor_Ranking_List_Title : eString::Vexor_Last_Ranking_List_Title);
}

std::string RankedRanks::RankText(int64_t rank) { return rank < 1 ? "-" : std::to_string(rank); }

std::optional<int64_t> RankedRanks::ShownPercent(int64_t rank, int64_t members) {
    if (rank <= GameConfig::VexorLeagueRankingAllowTopOrder() || rank > members) return std::nullopt;
    return VexorLeagueTable::TopPercent(rank, members);
}

// The first tier of percentages starts a range of its own.
std::string RankedRanks::RangeText(const StaticData::sd_VexorReward* previous, const StaticData::sd_VexorReward& tier) {
    const auto bound = [&](int value) { return tier.IsPercent ? Format("{0}%", value) : KXUtil::ToOrdinal(value); };
    const bool follows = previous && previous->IsPercent == tier.IsPercent;
    if (!follows || previous->Rank + 1 == tier.Rank) return bound(tier.Rank);
    return bound(previous->Rank + 1) + "~" + bound(tier.Rank);
}
