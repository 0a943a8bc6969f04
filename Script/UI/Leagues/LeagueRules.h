#pragma once
// The decisions of the league screens, as functions of plain values.
#include "Script/Game.h"

namespace LeagueRules {

// How far from the start of a strip of this width the reward of that index stands. Three or more keep `leastGap`
// between them, and may then run past the strip's end.
float PartitionOffset(size_t index, size_t count, float width, float leastGap);

// The entry that the list shows for a league id. An id of 0 means the second entry.
size_t EntryIndex(int leagueIDN, size_t entryCount);

struct PodiumCard {
    int id = 0, bodyType = 0;
    bool operator==(const PodiumCard&) const = default;
};
// The cards of a line-up that may stand on the podium beside those chosen already: the ones of another body type or,
// when there are none, any other card.
std::vector<PodiumCard> PodiumCandidates(const std::vector<PodiumCard>& lineUp, const std::vector<PodiumCard>& chosen);

}  // namespace LeagueRules
