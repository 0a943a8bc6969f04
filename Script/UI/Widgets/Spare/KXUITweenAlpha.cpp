#include "Script/UI/Widgets/Spare/KXUITweenAlpha.h"

#include "engine/scene/Component.h"
#include "engine/ui/Tween.h"
#include "engine/ui/Widget.h"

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
    constexpr float OwnTime = -1;  // stands for m_fTime
    if (fTime == OwnTime) fTime = m_fTime;
    const auto* pWidget = Object().Get<Widget>();
    if (pWidget && pWidget->Alpha() != m_fFrom) Fade(m_fTo, m_fFrom, fTime, m_cBeginAnimationCurve);
}

DESCRIBE(KXUITweenAlpha)
