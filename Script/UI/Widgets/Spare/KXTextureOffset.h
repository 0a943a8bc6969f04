#pragma once
// Shifts the texture of the mesh on its object, once.
#include "engine/ui/Control.h"

class KXTextureOffset : public Control {
public:
    Vec2 offeset;
    FIELDS_AFTER(Control, offeset)

    void OnStart() override;
};
