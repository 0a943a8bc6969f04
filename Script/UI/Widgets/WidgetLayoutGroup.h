#pragma once
// Lines its active children up one after the other by their sizes, left to right or top to bottom.
#include "engine/ui/Widget.h"

class WidgetLayoutGroup : public Control {
public:
    NAMED_ENUM(Direction, Horizontal = 0, Vertical)

    Direction direction = Direction::Horizontal;
    float spacing = 0;
    Pivot pivot = Pivot::Center;   // the point of the whole row that lies on the group's origin
    int m_delay = 0;               // frames between a request and its layout
    bool m_repositionNow = false;  // requests a layout; so does enabling
    Callback<> m_onRepositionCallback;
    FIELDS_AFTER(Control, direction, spacing, pivot, m_delay)

    void Reposition();  // now

    void OnEnable() override { m_repositionNow = true; }
    void OnLate() override;

private:
    int m_framesWaited = 0;
};
