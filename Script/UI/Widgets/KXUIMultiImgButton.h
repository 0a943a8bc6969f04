#pragma once
// A button of several pictures, all of which take its state.
#include "engine/ui/Button.h"

class KXUIMultiImgButton : public engine::Control {
public:
    FIELDS_AFTER(engine::Control)
    void SetState(engine::ButtonState state);  // disabled it takes no touches
    engine::ButtonState GetState() const;      // Disabled without a button
    void SetActive(bool active) { Object().SetActive(active); }
};
