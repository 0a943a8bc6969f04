#pragma once
// Keeps its object over a point of the field.
#include "engine/ui/Control.h"

class KXUIFollowTarget : public engine::Control {
public:
    FIELDS_AFTER(engine::Control)
    bool Follow(Vec3 point, float above = 0);  // so many units above it; false: the picture doesn't show the point
};
