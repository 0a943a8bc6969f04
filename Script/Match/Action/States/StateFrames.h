#pragma once

// Frames of a clip at which something of the play happens, by state. Rows give all states from the first to the last.

#include <array>
#include <cstddef>
#include <cstdint>

#include "Script/Match/Action/States/eStateToDefender.h"

struct FrameRow {
    eStateToDefender first, last;
    uint8_t frame;
};

using StateFrames = std::array<uint8_t, size_t(eStateToDefender::MaxDefenderState)>;  // 0: nothing happens

template<size_t N> constexpr StateFrames FramesByState(const FrameRow (&rows)[N]) {
    StateFrames frames{};
    for (const FrameRow& row : rows)
        for (auto id = size_t(row.first); id <= size_t(row.last); ++id) frames[id] = row.frame;
    return frames;
}
constexpr int32_t FrameOf(const StateFrames& frames, eStateToDefender state) {
    return size_t(state) < frames.size() ? frames[size_t(state)] : 0;
}
