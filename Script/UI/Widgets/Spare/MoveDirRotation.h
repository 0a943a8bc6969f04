#pragma once
// Turns its object so that it looks back along the way that it moves.
#include "engine/ui/Control.h"

class MoveDirRotation : public Control {
public:
    FIELDS_AFTER(Control)

    void OnEnable() override { prevPos = Place().Position(); }
    void OnFrame() override;

private:
    Vec3 prevPos;
};
