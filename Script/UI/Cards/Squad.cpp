#include "Script/UI/Cards/Squad.h"

bool Squad::Plays(int64_t player) const { return std::ranges::count(slots, player) > 0; }

bool Squad::IsOnBoard(int64_t player) const { return Plays(player) || std::ranges::count(rotation, player) > 0; }

bool Squad::Holds(int64_t player) const {
    return IsOnBoard(player) || std::ranges::any_of(bench, [&](const auto& seat) { return seat.second == player; });
}

std::vector<int64_t> Squad::Board() const {
    if (rotation.empty()) return slots;
    std::vector<int64_t> board = rotation;
    board.insert(board.end(), slots.begin() + 1, slots.end());
    return board;
}

void Squad::Swap(int64_t first, int64_t second) {
    const auto trade = [&](int64_t& player) { player = player == first ? second : player == second ? first : player; };
    if (Plays(first) != Plays(second)) std::ranges::for_each(batting, trade);
    std::ranges::for_each(slots, trade);
    std::ranges::for_each(rotation, trade);
    for (auto& [slot, player] : bench) trade(player);
}

void Squad::Seat(int64_t player, int benchSlot) {
    std::erase_if(bench, [&](const auto& seat) { return seat.second == player; });
    bench[benchSlot] = player;
}
