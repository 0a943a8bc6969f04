#pragma once
// Keeps the children of a widget side by side in one line, such as an icon and a caption, and follows their sizes by
// itself. Empty children take no room; children with `stretch` place themselves. A line that is too long is scaled
// down.
#include "engine/ui/Label.h"

namespace engine {

class Strip : public Control {
public:
    TextAlign justify = TextAlign::Center;
    float gap = 8, padding = 0;  // between the children; at both ends
    bool hugs = false;           // the widget takes the width of the line
    FIELDS_AFTER(Control, justify, gap, padding, hugs)

    void Arrange();
    float Squeeze() const { return m_squeeze; }  // the scale of its children: 1 when they fit

    void OnEnable() override { Arrange(); }
    void OnLate() override { Arrange(); }

private:
    float m_squeeze = 1;
};

}  // namespace engine
