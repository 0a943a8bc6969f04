#include "Script/UI/Framework/FadeUI.h"

#include "engine/ui/Tween.h"
#include "engine/ui/Widget.h"

namespace {
constexpr float BarelySeen = 0.0011f;  // the least alpha at which a widget counts as visible
}

void FadeUI::OnCreate() {
    if (const auto* cover = Object().GetDown<Widget>(true))
        mTweenAlpha = &Tween::Begin<TweenAlpha>(cover->Object(), 0, 0.0f);
}

void FadeUI::FadeIn(float duration) { Fade(m_CurveFadeIn, BarelySeen, 1, duration); }
void FadeUI::FadeOut(float duration) { Fade(m_CurveFadeOut, 1, 0, duration); }
void FadeUI::FadeInOut(float duration) { Fade(m_CurveFadeInOut, BarelySeen, 1, duration); }
bool FadeUI::IsFading() const { return mTweenAlpha && mTweenAlpha->Enabled(); }

void FadeUI::Fade(const Curve& curve, float from, float to, float duration) {
    if (!mTweenAlpha) return;
    mTweenAlpha->curve = curve;
    mTweenAlpha->from = from;
    mTweenAlpha->to = to;
    mTweenAlpha->duration = duration != 0 ? duration : m_DefalutDuration;
    mTweenAlpha->Reset();
    mTweenAlpha->PlayForward();
}

DESCRIBE(FadeUI)
