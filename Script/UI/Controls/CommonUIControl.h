#pragma once
// Base of a screen's set of widgets.
#include "engine/ui/Control.h"

class CommonUIControl : public engine::Control {
public:
    FIELDS_AFTER(engine::Control)
    METHODS(OnClick_Back)

    void Set_CommonUI(std::string_view /*title*/) {}  // the header's title stands in the screen's template
    virtual void OnClick_Back() {}
};
