#pragma once
// A recycling list whose items stand at a constant offset along its axis.
#include "Script/UI/Widgets/UIWrapContent.h"

class UIWrapContent_Widget : public UIWrapContent {
public:
    float offset = 0;
    FIELDS_AFTER(UIWrapContent, offset)

protected:
    float Offset() const override { return offset; }
};
