#pragma once
// A button that recolours further widgets with its state.
#include "engine/ui/Button.h"

class UIButtonEx : public engine::Button {
public:
    struct Extra : engine::Record {
        Ref<engine::Widget> widget;
        Color normal, hover, pressed, disabled;
        FIELDS(widget, normal, hover, pressed, disabled)
    };
    std::vector<Extra> extras;
    FIELDS_AFTER(engine::Button, extras)

protected:
    void Show() override;
};
