#include "Script/UI/InGame/Substitution/Spare/SubstitutionPlan.h"

#include "Script/Match/Engine/Rules/KXHardKXT.h"

SubstitutionPlan::Player SubstitutionPlan::At(size_t place) const {
    return substitutes.contains(place) ? substitutes.at(place) : lineUp.at(place);
}

bool SubstitutionPlan::HasOnBench(eGroupPosition group) const {
    return std::ranges::count(bench, group, &Player::group) > 0;
}

bool SubstitutionPlan::NeedsChange(size_t place, const Player& player) const {
    if (isBatting) return false;
    if (place == Mound && isPitcherSpent && player.card == lineUp.at(Mound).card && HasOnBench(eGroupPosition::Pitcher))
        return true;
    return !KXHardKXT::IsGroupAndDefensePos(player.group, PositionOf(place));
}

SubstitutionPlan::Need SubstitutionPlan::NeedOf(size_t place) const {
    if (!HasOnBench(At(place).group)) return Need::CannotChange;
    return NeedsChange(place, At(place)) ? Need::MustChange : Need::Free;
}

std::vector<SubstitutionPlan::Player> SubstitutionPlan::FreeBench(eGroupPosition group) const {
    std::vector<Player> free = bench;
    std::erase_if(free, [&](const Player& player) {
        return player.group != group ||
               std::ranges::any_of(substitutes, [&](const auto& chosen) { return chosen.second.card == player.card; });
    });
    return free;
}

bool SubstitutionPlan::MayConfirm() const {
    for (size_t place = 0; place < lineUp.size(); ++place)
        if (NeedsChange(place, At(place))) return false;
    return true;
}

bool SubstitutionPlan::MayCancel() const {
    SubstitutionPlan unchanged = *this;
    unchanged.substitutes.clear();
    return unchanged.MayConfirm();
}

void SubstitutionPlan::Put(size_t place, const Player& player) {
    substitutes[place] = player;
    if (player.card == lineUp.at(place).card) substitutes.erase(place);
}

void SubstitutionPlan::Replace(size_t place, int card) {
    for (size_t other = 0; !isBatting && other < lineUp.size(); ++other) {
        if (At(other).card != card) continue;
        const Player movesIn = At(other);
        Put(other, At(place));
        return Put(place, movesIn);
    }
    if (card == lineUp.at(place).card) return Put(place, lineUp[place]);
    if (const auto player = std::ranges::find(bench, card, &Player::card); player != bench.end()) Put(place, *player);
}

void SubstitutionPlan::AutoSet() {
    substitutes.clear();
    for (size_t place = 0; place < lineUp.size(); ++place)
        for (const Player& candidate : bench) {
            if (!NeedsChange(place, At(place))) break;
            const std::vector<Player> free = FreeBench(candidate.group);
            if (!NeedsChange(place, candidate) && !free.empty()) Put(place, free.front());
        }
}
