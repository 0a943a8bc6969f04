#pragma once
// Paper that rains over the whole widget while it is shown.
#include "engine/ui/Widget.h"

class Confetti : public engine::Widget {
public:
    int pieces = 60;
    FIELDS_AFTER(engine::Widget, pieces)

    void OnEnable() override;
    void OnFrame() override;
    void Draw(engine::Canvas& canvas, Rect r) override;

private:
    float m_fPassed = 0;  // seconds
};
