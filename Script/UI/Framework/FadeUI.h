#pragma once
// Fades the first widget below it, a cover over the whole screen, in and out.
#include "engine/anim/Curve.h"
#include "engine/ui/Control.h"

namespace engine {
class TweenAlpha;
}

class FadeUI : public Control {
public:
    Curve m_CurveFadeIn, m_CurveFadeOut, m_CurveFadeInOut;  // the last one rises and falls again
    float m_DefalutDuration = 1;                            // seconds; for a fade that is given 0
    FIELDS_AFTER(Control, m_CurveFadeIn, m_CurveFadeOut, m_CurveFadeInOut, m_DefalutDuration)
    METHODS(ContextFadeIn, ContextFadeOut, CotnextFadeInOut)

    // Each starts from its beginning, in place of a fade that still runs.
    void FadeIn(float duration);
    void FadeOut(float duration);
    void FadeInOut(float duration);
    void ContextFadeIn() { FadeIn(0); }
    void ContextFadeOut() { FadeOut(0); }
    void CotnextFadeInOut() { FadeInOut(0); }
    bool IsFading() const;

    void OnCreate() override;

private:
    void Fade(const Curve& curve, float from, float to, float duration);

    Ref<TweenAlpha> mTweenAlpha;
};
