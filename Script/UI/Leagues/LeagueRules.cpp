#include "Script/UI/Leagues/LeagueRules.h"

namespace LeagueRules {

float PartitionOffset(size_t index, size_t count, float width, float leastGap) {
    const auto place = static_cast<float>(index), places = static_cast<float>(count);
    if (count <= 2) return (place + 0.5f) * width / places;
    return place * std::max(width / (places - 1), leastGap);
}

size_t EntryIndex(int leagueIDN, size_t entryCount) {
    return std::min(leagueIDN >= 1 ? static_cast<size_t>(leagueIDN - 1) : 1, entryCount - 1);
}

std::vector<PodiumCard> PodiumCandidates(const std::vector<PodiumCard>& lineUp, const std::vector<PodiumCard>& chosen) {
    for (const auto trait : {&PodiumCard::bodyType, &PodiumCard::id}) {
        std::vector<PodiumCard> candidates = lineUp;
        std::erase_if(candidates,
                      [&](const PodiumCard& card) { return std::ranges::count(chosen, card.*trait, trait); });
        if (!candidates.empty()) return candidates;
    }
    return {};
}

}  // namespace LeagueRules
