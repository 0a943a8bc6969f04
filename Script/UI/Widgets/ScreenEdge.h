#pragma once
// Keeps its object at a corner or side of the safe screen, its margin inwards: what hangs below is placed from there
// and keeps to its edge on every screen. Each time it is shown it slides in from that edge.
#include "engine/ui/Widget.h"

class ScreenEdge : public engine::Control {
public:
    engine::Pivot side = engine::Pivot::Center;
    bool slides = true;
    FIELDS_AFTER(engine::Control, side, slides)

    void OnEnable() override;
    void OnFrame() override;
    bool IsSliding() const { return m_fPassed < 1; }

private:
    void Put();
    float m_fPassed = 0;  // of the way in
};
