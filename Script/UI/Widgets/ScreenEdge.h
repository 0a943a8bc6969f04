#pragma once
// An anchor at the safe screen that keeps the theme's margin, and slides in from its edge each time it is shown. It
// takes no touches until it rests.
#include "Script/UI/Widgets/UIAnchor.h"
#include "engine/ui/TouchGate.h"

class ScreenEdge : public UIAnchor, public engine::TouchGate {
public:
    bool slides = true;
    float deafFor = 0;  // seconds after it is shown in which it takes no touches either
    FIELDS_AFTER(UIAnchor, slides, deafFor)

    ScreenEdge() { SafeArea = IgnoreAnimation = true; }
    bool IsSliding() const { return m_slid < 1; }
    bool TakesTouches() const override { return !IsSliding() && m_shownFor >= deafFor; }

    void OnEnable() override;
    void OnFrame() override;

protected:
    void DoUpdate() override;

private:
    float m_slid = 0;      // share of the way in
    float m_shownFor = 0;  // seconds
};
