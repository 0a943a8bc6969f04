#include "engine/ui/TextList.h"

#include "engine/base/Text.h"
#include "engine/render/Canvas.h"

DESCRIBE(engine::TextList)
DESCRIBE(engine::LineGraph)

namespace engine {

void TextList::Add(std::string_view line) {
    m_lines.emplace_back(line);
    Show();
}
void TextList::Clear() {
    m_lines.clear();
    Show();
}
void TextList::Show() {
    auto* label = Object().Get<Label>();
    if (!label) return;
    label->overflow = Overflow::Clip;
    for (;; m_lines.pop_front()) {
        label->SetText(Join({m_lines.begin(), m_lines.end()}, "\n"));
        if (m_lines.size() < 2 || label->TextSize().y <= static_cast<float>(label->Height())) return;
    }
}

void LineGraph::Draw(Canvas& canvas, Rect r) {
    std::vector<Vec2> places;
    const float step = points.size() > 1 ? r.width / static_cast<float>(points.size() - 1) : 0;
    for (float y : points)
        places.push_back({r.x + step * static_cast<float>(places.size()), r.y + r.height * (1 - Clamp01(y))});
    canvas.Line(places, line, Tinted({}));
}

}  // namespace engine
