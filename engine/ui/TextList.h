#pragma once
// Widgets that show a growing series: a log of text lines, and a line graph.
#include <deque>

#include "engine/ui/Label.h"

namespace engine {

// On a label: shows the newest lines that fit into it.
class TextList : public Control {
public:
    FIELDS_AFTER(Control)
    void Add(std::string_view line);
    void Clear();

private:
    void Show();
    std::deque<std::string> m_lines;
};

// One line through points that stand evenly from left to right, 0 at the bottom and 1 at the top. Several on one place
// make a graph.
class LineGraph : public Widget {
public:
    std::vector<float> points;
    float line = 4;  // its width
    FIELDS_AFTER(Widget, points, line)
    void Draw(Canvas& canvas, Rect r) override;
};

}  // namespace engine
