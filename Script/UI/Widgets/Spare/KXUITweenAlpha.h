#pragma once
// Fades of a widget that content starts by name. Screens that are free to choose use engine/ui/Tween.h.
#include "engine/anim/Curve.h"
#include "engine/ui/Control.h"

class KXUITweenAlpha : public engine::Control {
public:
    float m_fFrom = 0, m_fTo = 1, m_fTime = 1;
    engine::Curve m_cBeginAnimationCurve;
    FIELDS_AFTER(engine::Control, m_fFrom, m_fTo, m_fTime, m_cBeginAnimationCurve)
    METHODS(InitTweenAlpha, InitInverseTweenAlpha, StartTweenAlpha, StartInverseTweenAlpha)

    void InitTweenAlpha() { Set(m_fFrom); }
    void InitInverseTweenAlpha() { Set(m_fTo); }
    void StartTweenAlpha() { StartTweenAlphaIn(m_fTime); }
    void StartInverseTweenAlpha() { StartInverseTweenAlphaIn(m_fTime); }
    void StartTweenAlphaIn(float time);
    void StartInverseTweenAlphaIn(float time);

    void OnEnable() override { InitTweenAlpha(); }

protected:
    void Set(float alpha);
    void Fade(float from, float to, float time, const engine::Curve& curve);
};
