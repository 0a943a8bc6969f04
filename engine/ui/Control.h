#pragma once
// Base of the components that screens are made of: widgets, buttons, lists and the game's own controls.
#include "engine/scene/Component.h"

namespace engine {

// A derived class lists its fields with FIELDS_AFTER(Control, ...).
class Control : public Component {
public:
    FIELDS()
};

}  // namespace engine
