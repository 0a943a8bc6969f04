#pragma once
// What a screen is made of: widgets, buttons, lists, and the game's own parts with fields for theirs.
#include "engine/scene/Component.h"

namespace engine {

// A class derived from it lists its fields with FIELDS_AFTER(Control, ...). Where a screen has a field for one and no
// template places it, a plain one is made: see Screen.h.
class Control : public Component {
public:
    FIELDS()
};

}  // namespace engine
