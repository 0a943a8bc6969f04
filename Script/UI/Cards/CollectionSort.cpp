#include "Script/UI/Cards/CollectionSort.h"

namespace {

constexpr int Families = 4;

// Cards are ordered by their distance from the highest or the lowest value, first in the chosen family.
std::array<int, 6> KeyOf(const CollectedCard& card, eCollectSort sort, bool boostedFirst) {
    constexpr int HighestGrade = 4, HighestGroup = 4, HighestLeague = 10;
    const auto distance = [&](auto value, int highest) {
        return std::abs((IsAscending(sort) ? 1 : highest) - static_cast<int>(value));
    };
    std::array key{card.owned ? 0 : 1,
                   boostedFirst && card.owned && card.owned->isBoost() ? 0 : 1,
                   distance(card.row->CardGrade, HighestGrade),
                   distance(card.owned ? card.owned->Level() : 0, TopCardLevel),
                   distance(card.row->GroupPosition, HighestGroup),
                   distance(card.row->UnlockLeague, HighestLeague)};
    const auto families = key.end() - Families, chosen = families + SortFamily(sort);
    std::rotate(families, chosen, chosen + 1);
    return key;
}

}  // namespace

void SortCollection(std::vector<CollectedCard>& cards, eCollectSort sort, bool boostedFirst) {
    std::stable_sort(cards.begin(), cards.end(), [&](const CollectedCard& first, const CollectedCard& second) {
        return KeyOf(first, sort, boostedFirst) < KeyOf(second, sort, boostedFirst);
    });
}

int SortFamily(eCollectSort sort) {
    const int family = static_cast<int>(sort) / 2;
    return family >= 0 && family < Families ? family : 0;
}

eCollectSort NextSort(eCollectSort present, int family) {
    const bool reverses = static_cast<int>(present) / 2 == family;
    return static_cast<eCollectSort>(2 * family + (reverses && !IsAscending(present) ? 1 : 0));
}
