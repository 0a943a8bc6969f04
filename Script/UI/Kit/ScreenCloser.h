#pragma once
// Lets a button of the kit close the screen that it stands on, without a handler in the screen's class.
#include "engine/ui/Control.h"

class ScreenCloser : public engine::Control {
public:
    FIELDS_AFTER(engine::Control)
    METHODS(CloseScreen)

    void CloseScreen();
};
