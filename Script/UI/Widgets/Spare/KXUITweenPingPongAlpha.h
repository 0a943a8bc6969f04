#pragma once
// Fades a widget in and out again; m_fTime is the time from the start to the end of both.
#include "Script/UI/Widgets/Spare/KXUITweenAlpha.h"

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
