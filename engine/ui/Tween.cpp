#include "engine/ui/Tween.h"

#include "engine/anim/Tween.h"
#include "engine/base/Text.h"
#include "engine/ui/Widget.h"

DESCRIBE(engine::Tween)
DESCRIBE(engine::TweenAlpha)
DESCRIBE(engine::TweenVector)
DESCRIBE(engine::TweenPosition)
DESCRIBE(engine::TweenScale)
DESCRIBE(engine::TweenRotation)

namespace engine {

void Tween::Play(bool forward) {
    bForward = forward;
    SetEnabled(true);
}
void Tween::Reset() {
    m_factor = m_waited = 0;
    bForward = true;
    Apply();
}
void Tween::Start(float seconds) {
    duration = seconds;
    m_factor = m_waited = 0;
    bForward = true;
    SetEnabled(true);
    if (seconds > 0) return;
    m_factor = 1;
    Apply();
    Finish();
}

void Tween::Apply() {
    const float eased = Ease(ease, m_factor, steeper);
    Show(curve.Empty() ? eased : curve.At(eased));
}
void Tween::Finish() {
    SetEnabled(false);
    onFinished.Run();
}

void Tween::OnFrame() {
    const float passed = Time().UnscaledDelta();
    if (m_waited < delay) {
        m_waited += passed;
        return;
    }
    const float step = duration > 0 ? passed * rate / duration : 1;
    float next = m_factor + (bForward ? step : -step);
    const bool over = next >= 1 || next <= 0;
    const bool ends = bForward ? next >= 1 : next <= 0;
    if (style == TweenStyle::Loop && over) next -= std::floor(next);
    if (style == TweenStyle::PingPong && ends) {
        next = bForward ? 2 - next : -next;
        bForward = !bForward;
    }
    m_factor = Clamp01(next);
    Apply();
    if (style == TweenStyle::Once && ends) Finish();
}

float TweenAlpha::Value() const {
    const auto* panel = Object().Get<Panel>();
    const auto* widget = Object().Get<Widget>();
    return panel ? panel->Alpha() : widget ? widget->Alpha() : 1;
}
void TweenAlpha::Show(float part) {
    const float alpha = Mix(from, to, part);
    if (auto* panel = Object().Get<Panel>()) {
        panel->SetAlpha(alpha);
    } else if (auto* widget = Object().Get<Widget>()) {
        widget->SetAlpha(alpha);
    }
}

void ScaleTo(SceneObject& object, Vec3 target, float delay, float duration) {
    constexpr const char* name = "ScaleTo";
    TweenEvent* event = FindTween(&object, name);
    if (!event) event = object.Add<TweenEvent>();
    event->name = name;
    event->what = TweenEvent::What::Scale;
    event->values = {};
    event->values["time"] = ShortText(duration);
    event->values["delay"] = ShortText(delay);
    event->values["ease"] = "OutBack";
    event->values["to"] = Format("{0} {1} {2}", target.x, target.y, target.z);
    event->Play();
}

}  // namespace engine
