#pragma once
// On a button: while it shows, the back key presses it instead of leaving the screen.
#include "engine/ui/Control.h"

class PressedByBackKey : public engine::Control {
public:
    FIELDS_AFTER(engine::Control)

    void OnEnable() override;
    void OnDisable() override;

private:
    void Press();
};
