#pragma once
// One line of a graph. Its points stand in the middles of equal columns, each marked with an icon on a disc.
#include "Script/Game.h"
#include "engine/ui/Widget.h"

class LineGraph : public Widget {
public:
    std::string icon;
    std::vector<float> points;  // 0 at the lower edge, 1 at the upper
    FIELDS_AFTER(Widget, icon)

    void Draw(Canvas& canvas, Rect r) override;
};
