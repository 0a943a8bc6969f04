#include "Script/UI/Widgets/KXUITweenAlpha.h"

#include "engine/scene/Component.h"
#include "engine/ui/Tween.h"
#include "engine/ui/Widget.h"

DESCRIBE(KXUITweenAlpha)
DESCRIBE(KXUITweenPingPongAlpha)
DESCRIBE(KXUITween_HomeButton)

void KXUITweenAlpha::Set(float fAlpha) { Tween::Begin<TweenAlpha>(Object(), 0, fAlpha); }
void KXUITweenAlpha::Fade(float fFrom, float fTo, float fTime, const Curve& curve) {
    auto* pWidget = Object().Get<Widget>();
    if (!pWidget) return;
    pWidget->SetAlpha(fFrom);
    auto& tween = Tween::Begin<TweenAlpha>(Object(), fTime, fTo);
    if (!curve.Empty()) tween.curve = curve;
}
void KXUITweenAlpha::StartTweenAlphaIn(float fTime) {
    InitTweenAlpha();
    if (m_fFrom != m_fTo) Fade(m_fFrom, m_fTo, fTime, m_cBeginAnimationCurve);
}
void KXUITweenAlpha::StartInverseTweenAlphaIn(float fTime) {
    const auto* pWidget = Object().Get<Widget>();
    if (pWidget && pWidget->Alpha() != m_fFrom) Fade(m_fTo, m_fFrom, fTime, m_cBeginAnimationCurve);
}

void KXUITweenPingPongAlpha::StartTweenPingPongAlpha() {
    BeginTweenAlpha();
    After(m_fTime - m_fFadeTime, {this, "EndTweenAlpha", [this] { EndTweenAlpha(); }});
}

void KXUITween_HomeButton::InitTweenAlpha() {
    for (const Widget* pWidget : Object().AllDown<Widget>()) {
        Tween::Begin<TweenAlpha>(pWidget->Object(), 0, m_fAlphaTo);
        Tween::Begin<TweenScale>(pWidget->Object(), 0, Vec3{1, 1, 1});
    }
}
void KXUITween_HomeButton::OnUIEventTweenAlpha() {
    InitTweenAlpha();
    for (Widget* pWidget : Object().AllDown<Widget>()) {
        pWidget->SetAlpha(m_fFrom);
        Tween* const listTween[] = {
            &Tween::Begin<TweenAlpha>(pWidget->Object(), m_fTime, m_fAlphaTo),
            &Tween::Begin<TweenScale>(pWidget->Object(), m_fTime, Vec3{m_fScaleTo, m_fScaleTo, m_fScaleTo})};
        for (Tween* pTween : listTween)
            if (!m_cBeginAnimationCurve.Empty()) pTween->curve = m_cBeginAnimationCurve;
    }
}
