#pragma once
// A widget that draws nothing: a rectangle whose size others read.
#include "engine/ui/Widget.h"

class UIWidgetEx : public engine::Widget {
public:
    FIELDS_AFTER(engine::Widget)
};
