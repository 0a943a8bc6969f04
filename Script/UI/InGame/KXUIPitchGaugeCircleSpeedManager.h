#pragma once
// His aim on the strike zone: a ring that fills while he holds the pitch.
#include "engine/ui/Widget.h"

class KXUIPitchGaugeCircleSpeedManager : public engine::Widget {
public:
    FIELDS_AFTER(engine::Widget)
    void Draw(engine::Canvas& canvas, Rect r) override;
};
