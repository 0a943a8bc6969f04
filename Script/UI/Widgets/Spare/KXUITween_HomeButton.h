#pragma once
// The flash of a pressed button: its widgets grow and fade out.
#include "engine/anim/Curve.h"
#include "engine/ui/Control.h"

class KXUITween_HomeButton : public engine::Control {
public:
    float m_fFrom = 1, m_fAlphaTo = 0, m_fScaleTo = 1.5f, m_fTime = 0.5f;
    engine::Curve m_cBeginAnimationCurve;
    FIELDS_AFTER(engine::Control, m_fFrom, m_fAlphaTo, m_fScaleTo, m_fTime, m_cBeginAnimationCurve)
    METHODS(OnUIEventTweenAlpha)

    void InitTweenAlpha();
    void OnUIEventTweenAlpha();
    void OnEnable() override { InitTweenAlpha(); }
};
