#pragma once
// Fades of a widget that content starts by name.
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
    void StartTweenAlphaIn(float fTime);
    void StartInverseTweenAlphaIn(float fTime);

    void OnEnable() override { InitTweenAlpha(); }

protected:
    void Set(float fAlpha);
    void Fade(float fFrom, float fTo, float fTime, const engine::Curve& curve);
};

// In, and out again: m_fTime from the start to the end of both.
class KXUITweenPingPongAlpha : public KXUITweenAlpha {
public:
    float m_fFadeTime = 0.5f;
    engine::Curve m_cEndAnimationCurve;
    FIELDS_AFTER(KXUITweenAlpha, m_fFadeTime, m_cEndAnimationCurve)
    METHODS_AFTER(KXUITweenAlpha, StartTweenPingPongAlpha)

    void StartTweenPingPongAlpha();
    void OnDisable() override { CancelCalls(); }

private:
    void BeginTweenAlpha() { Fade(m_fFrom, m_fTo, m_fFadeTime, m_cBeginAnimationCurve); }
    void EndTweenAlpha() { Fade(m_fTo, m_fFrom, m_fFadeTime, m_cEndAnimationCurve); }
};

// The flash of a pressed button: its widgets grow and fade.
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
