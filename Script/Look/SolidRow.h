#pragma once

// One solid of a toy, as a row of Look/Figure.tsv or Look/Props.tsv gives it.

#include <functional>

#include "engine/data/Sheet.h"
#include "engine/render/Solids.h"

#include "Script/Game.h"

using ToyFacts = std::vector<std::string>;  // what is true of the toy that is being made

struct SolidRow {
    explicit SolidRow(const Sheet::Row& row);

    bool Applies(const ToyFacts& facts) const;
    // None when `solid` is not one of the plain ones: Lathe, Arc, Pillow, Ball, Limb, Drum, Box.
    std::optional<Solid> MakeSolid(const Mesher& mesher) const;

    std::vector<std::string> when;  // facts that must all hold; "!" before one that must not
    std::string colour, solid;
    std::vector<float> numbers;
    Matrix place;
};

std::vector<Vec2> ProfileOf(std::span<const float> numbers);  // pairs of radius and height

// Reads a colour's name, "A~B:0.2" (A mixed with a fifth of B) or "A/0.5" (half transparent). `named` finds the names.
Color MixedColour(std::string_view text, const std::function<Color(std::string_view)>& named);
