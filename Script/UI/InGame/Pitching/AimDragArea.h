#pragma once
// The strike zone and what lies around it, as seen by who pitches: the mark of his aim follows a finger there, wherever
// it is put down. The stick does the same for his left thumb.
#include "engine/ui/Touches.h"

class AimDragArea : public engine::Control, public engine::Touchable {
public:
    FIELDS_AFTER(engine::Control)
    void TouchDrag(Vec2 way) override;
    bool DragsAtOnce() const override { return true; }
};
