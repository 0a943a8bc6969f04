#pragma once
// The measures of the panels beside a squad's board, whose cards fill three rows column by column.
#include "Script/Game.h"

namespace CardShelf {

constexpr size_t Rows = 3;
constexpr int CardWidth = 112, ColumnStep = 128, RowStep = 174, Border = 26, LeastWidth = 400;

inline Vec3 PlaceOf(size_t index) {  // from the first card
    return {static_cast<float>(index / Rows) * ColumnStep, -static_cast<float>(index % Rows) * RowStep, 0};
}

inline int WidthFor(size_t cards) {
    const auto columns = static_cast<int>((cards + Rows - 1) / Rows);
    return std::max(2 * Border + (columns - 1) * ColumnStep + CardWidth, LeastWidth);
}

}  // namespace CardShelf
