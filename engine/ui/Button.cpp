#include "engine/ui/Button.h"

#include "engine/base/Log.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/Tween.h"
#include "engine/ui/Ui.h"

DESCRIBE(engine::ButtonLook)
DESCRIBE(engine::Button)
DESCRIBE(engine::PressEffect)
DESCRIBE(engine::EventTrigger)

namespace engine {

const ButtonLook& Button::LookOf(ButtonState state) const {
    const ButtonLook* const looks[] = {&normal, &hover, &pressed, &disabled};
    return *looks[static_cast<int>(state)];
}

void Button::OnCreate() {
    if (!target) target = &Object();
    const auto* widget = target->Get<Widget>();
    const auto* sprite = target->Get<Sprite>();
    if (widget && !normal.color) normal.color = widget->color;
    if (sprite && normal.sprite.empty()) normal.sprite = sprite->sprite;
    if (!Enabled()) m_state = ButtonState::Disabled;
    Show();
}
void Button::OnEnable() {
    if (m_state == ButtonState::Pressed) SetState(ButtonState::Normal);
}
void Button::OnDisable() {  // hidden under the finger, or switched off
    if (!Enabled()) {
        SetState(ButtonState::Disabled);
    } else if (m_state == ButtonState::Pressed) {
        SetState(ButtonState::Normal);
    }
}
void Button::SetEnabled(bool enabled) {
    Component::SetEnabled(enabled);
    const bool wasEnabled = m_state != ButtonState::Disabled;
    if (enabled == wasEnabled) return;  // it may be pressed
    SetState(enabled ? ButtonState::Normal : ButtonState::Disabled);
}

void Button::SetState(ButtonState state) {
    if (state == m_state) return;
    m_state = state;
    Show();
    onState.RaiseEach(LogException, state);
}
void Button::Show() {
    if (!target) return;
    const ButtonLook& look = LookOf(m_state);
    // What no state of the button changes is left to whoever dresses the target, as in the colour of a grade.
    const bool tints = hover.color || pressed.color || disabled.color;
    const bool swaps = !hover.sprite.empty() || !pressed.sprite.empty() || !disabled.sprite.empty();
    if (auto* widget = target->Get<Widget>(); widget && tints)
        widget->color = look.color.value_or(normal.color.value_or(Color{}));
    const std::string& name = look.sprite.empty() ? normal.sprite : look.sprite;
    if (auto* sprite = target->Get<Sprite>(); sprite && swaps && !name.empty()) sprite->sprite = name;
}

void Button::TouchPress(bool begins) {
    if (m_state != ButtonState::Disabled) SetState(begins ? ButtonState::Pressed : ButtonState::Normal);
}
void Button::TouchClick() {
    Ui& ui = TheUi();
    ui.clicking = this;
    onClick.Run();
    ui.clicking = nullptr;
}

// ---- effects

SceneObject& PressEffect::Moved() const { return target ? *target : Object(); }

void PressEffect::TouchPress(bool begins) {
    if (begins == m_down) return;
    SceneObject& moved = Moved();
    if (begins) {
        const auto* scaling = moved.Get<TweenScale>();  // a quick second press finds it still growing back
        if (!scaling || !scaling->Enabled() || !(scaling->to == m_scale)) m_scale = moved.place.LocalScale();
        m_place = moved.place.LocalPosition();
    }
    m_down = begins;
    if (pressedScale != 1) Tween::Begin<TweenScale>(moved, duration, m_scale * (begins ? pressedScale : 1));
    if (!(pressedMove == Vec3{})) moved.place.SetLocalPosition(m_place + (begins ? pressedMove : Vec3{}));
}
void PressEffect::OnDisable() {
    if (!std::exchange(m_down, false)) return;
    if (auto* scaling = Moved().Get<TweenScale>()) scaling->SetEnabled(false);  // else it goes on at the next showing
    Moved().place.SetLocalScale(m_scale);
    if (!(pressedMove == Vec3{})) Moved().place.SetLocalPosition(m_place);
}

}  // namespace engine
