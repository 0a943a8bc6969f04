#include "Script/UI/Widgets/Spare/KXUITweenAlpha.h"

#include "engine/scene/Component.h"
#include "engine/ui/Tween.h"
#include "engine/ui/Widget.h"

void KXUITweenAlpha::Set(float alpha) { Tween::Begin<TweenAlpha>(Object(), 0, alpha); }
void KXUITweenAlpha::Fade(float from, float to, float time, const Curve& curve) {
    auto* widget = Object().Get<Widget>();
    if (!widget) return;
    widget->SetAlpha(from);
    auto& tween = Tween::Begin<TweenAlpha>(Object(), time, to);
    if (!curve.Empty()) tween.curve = curve;
}
void KXUITweenAlpha::StartTweenAlphaIn(float time) {
    InitTweenAlpha();
    if (m_fFrom != m_fTo) Fade(m_fFrom, m_fTo, time, m_cBeginAnimationCurve);
}
void KXUITweenAlpha::StartInverseTweenAlphaIn(float time) {
    constexpr float OwnTime = -1;  // stands for m_fTime
    if (time == OwnTime) time = m_fTime;
    const auto* widget = Object().Get<Widget>();
    if (widget && widget->Alpha() != m_fFrom) Fade(m_fTo, m_fFrom, time, m_cBeginAnimationCurve);
}

DESCRIBE(KXUITweenAlpha)
