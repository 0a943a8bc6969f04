#pragma once
// Flat drawings: outlines in the notation of vector pictures, filled or drawn as lines, and cut out of each other.
#include <cstdint>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"

namespace engine {

// "M6 16h20" ...: all commands of vector pictures. Curves become short lines.
std::vector<std::vector<Vec2>> Contours(std::string_view path, float finest = 0.1f);

struct DrawingStep {
    enum Kind : uint8_t { Fill, Line, CutFill, CutLine } kind = Fill;
    float width = 0;  // of lines
    std::vector<std::vector<Vec2>> outline;
    std::vector<bool> closed;
};

// One colour on a square grid.
class Drawing {
public:
    // A row of Icons.tsv after the name: Fill, Line, CutFill or CutLine; width; outline, "circle x y radius" or
    // "box x y width height radius". A box may go on with its turn in degrees and the x and y around which it turns.
    bool Add(std::string_view kind, float width, std::string_view shape);
    std::vector<uint8_t> Draw(int pixels, int margin) const;  // 0 to 255 a pixel; (pixels + 2 margin) squared
    bool Empty() const { return m_steps.empty(); }
    float grid = 32;

private:
    std::vector<DrawingStep> m_steps;
};

const Drawing* FindDrawing(std::string_view name);  // of the content's Icons.tsv and Drawings.tsv; or none

// Triangles of a simple outline, as indices into it.
std::vector<int> Triangulate(const std::vector<Vec2>& outline);

}  // namespace engine
