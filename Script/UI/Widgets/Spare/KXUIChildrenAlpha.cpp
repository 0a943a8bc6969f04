/*
 * Reset restarts the tween, and OnLate then derives one alpha from its factor for all collected
 * widgets until the tween is through, or without end when looping.
 */
#include "Script/UI/Widgets/Spare/KXUIChildrenAlpha.h"

#include "engine/ui/Tween.h"
#include "engine/ui/Widget.h"

void KXUIChildrenAlpha::Collect() {
    // Once a tween is found the list of widgets stays as it is; widgets added later don't fade.
    if (m_TweenAlpha) return;
    m_TweenAlpha = Object().Get<TweenPosition>();
    if (!m_TweenAlpha) m_TweenAlpha = Object().Get<TweenScale>();
    const auto widgets = Object().AllDown<Widget>();
    m_widgets.assign(widgets.begin(), widgets.end());
}

void KXUIChildrenAlpha::Reset() {
    Collect();
    SetAlpha(bAlphaZero ? 1 : 0);
    if (!m_TweenAlpha) return;
    m_TweenAlpha->Reset();
    m_TweenAlpha->PlayForward();
    m_bStartAlpha = true;
}

void KXUIChildrenAlpha::OnLate() {
    if (!m_bStartAlpha || !m_TweenAlpha) return;
    const float factor = m_TweenAlpha->Factor();
    // With m_fAlpha 1 and bAlphaZero, a factor of 0.25 gives alpha 0.75.
    SetAlpha(Clamp01(bAlphaZero ? m_fAlpha - factor : factor - m_fAlpha));
    m_bStartAlpha = bLoop || factor < 1;
}

void KXUIChildrenAlpha::SetAlpha(float alpha) const {
    for (Widget* widget : m_widgets)
        if (widget) widget->SetAlpha(alpha);
}

DESCRIBE(KXUIChildrenAlpha)
