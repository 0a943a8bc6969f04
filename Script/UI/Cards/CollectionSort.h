#pragma once
// The order of the card collection.
#include "Script/ClientGameData/PlayersBaseInfo.h"

struct CollectedCard {
    const StaticData::sd_PlayerCard* row = nullptr;
    ClientGameData::PlayersBaseInfo::Card owned;  // none: the player has not found it yet
};

// Owned cards come first, and among them the boosted ones if that is asked for.
void SortCollection(std::vector<CollectedCard>& cards, eCollectSort sort, bool boostedFirst);

inline bool IsAscending(eCollectSort sort) { return static_cast<int>(sort) % 2 != 0; }
int SortFamily(eCollectSort sort);  // 0 grade, 1 level, 2 position, 3 league
// After the choice of a family: the present one is reversed, another starts descending.
eCollectSort NextSort(eCollectSort present, int family);
