#include "Script/UI/Cards/LineGraph.h"

#include "engine/render/Canvas.h"
#include "engine/render/Theme.h"

void LineGraph::Draw(Canvas& canvas, Rect r) {
    constexpr float LineWidth = 4, DiscRadius = 13, IconSide = 18;
    const float column = r.width / static_cast<float>(std::max<size_t>(points.size(), 1));
    std::vector<Vec2> line;
    for (const float point : points)
        line.push_back({r.x + column * (static_cast<float>(line.size()) + 0.5f), r.y + r.height * (1 - point)});
    canvas.Line(line, LineWidth, color);
    for (const Vec2 at : line) {
        canvas.Disc(at, DiscRadius, color);
        canvas.Icon(icon, {at.x - IconSide / 2, at.y - IconSide / 2, IconSide, IconSide}, ColorOf("Ink"));
    }
}

DESCRIBE(LineGraph)
