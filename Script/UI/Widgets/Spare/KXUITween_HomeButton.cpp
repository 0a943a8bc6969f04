#include "Script/UI/Widgets/Spare/KXUITween_HomeButton.h"

#include "engine/ui/Tween.h"
#include "engine/ui/Widget.h"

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

DESCRIBE(KXUITween_HomeButton)
