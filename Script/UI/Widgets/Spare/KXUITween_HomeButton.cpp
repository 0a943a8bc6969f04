#include "Script/UI/Widgets/Spare/KXUITween_HomeButton.h"

#include "engine/ui/Tween.h"
#include "engine/ui/Widget.h"

void KXUITween_HomeButton::InitTweenAlpha() {
    for (const Widget* widget : Object().AllDown<Widget>()) {
        Tween::Begin<TweenAlpha>(widget->Object(), 0, m_fAlphaTo);
        Tween::Begin<TweenScale>(widget->Object(), 0, Vec3{1, 1, 1});
    }
}
void KXUITween_HomeButton::OnUIEventTweenAlpha() {
    InitTweenAlpha();
    for (Widget* widget : Object().AllDown<Widget>()) {
        widget->SetAlpha(m_fFrom);
        Tween* const tweens[] = {
            &Tween::Begin<TweenAlpha>(widget->Object(), m_fTime, m_fAlphaTo),
            &Tween::Begin<TweenScale>(widget->Object(), m_fTime, Vec3{m_fScaleTo, m_fScaleTo, m_fScaleTo})};
        for (Tween* tween : tweens)
            if (!m_cBeginAnimationCurve.Empty()) tween->curve = m_cBeginAnimationCurve;
    }
}

DESCRIBE(KXUITween_HomeButton)
