#pragma once
// An anchor at the safe screen that keeps the theme's margin, and slides in from its edge each time it is shown.
#include "Script/UI/Widgets/UIAnchor.h"

class ScreenEdge : public UIAnchor {
public:
    bool slides = true;
    FIELDS_AFTER(UIAnchor, slides)

    ScreenEdge() { SafeArea = IgnoreAnimation = true; }
    bool IsSliding() const { return m_slid < 1; }

    void OnEnable() override;
    void OnFrame() override;

protected:
    void DoUpdate() override;

private:
    float m_slid = 0;  // share of the way in
};
