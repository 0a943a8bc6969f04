#pragma once
// Draws the pitcher's aim on the strike zone with the area in which his pitch may stray, and the gauge of this pitch.
// The widget stands in the middle of the screen.
#include "Script/Framework/Enums/Pitch.h"
#include "engine/ui/Widget.h"

class PitchGaugeView : public engine::Widget {
public:
    FIELDS_AFTER(engine::Widget)
    void Draw(Canvas& canvas, Rect r) override;

    bool crossed = true;                  // the aim is a cross; else a ball
    ePitchType pitch = ePitchType::None;  // chosen last: its break is shown beside the aim

private:
    void DrawAim(Canvas& canvas, Vec2 at, float metre) const;
};
