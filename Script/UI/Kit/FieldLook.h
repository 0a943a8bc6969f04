#pragma once
// Shows the state of the input field on its object: the looks "Empty", "Filled", "Typing" and "Refused", and how many
// of the allowed characters are used.
#include "engine/ui/Control.h"

namespace engine {
class Label;
}

class FieldLook : public engine::Control {
public:
    Ref<engine::Label> count;
    bool refused = false;  // set by the screen while the text is not acceptable
    FIELDS_AFTER(engine::Control, count, refused)

    void OnLate() override;
};
