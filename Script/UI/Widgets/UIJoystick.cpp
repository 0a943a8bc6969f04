#include "Script/UI/Widgets/UIJoystick.h"

#include "engine/scene/Component.h"
#include "engine/ui/Ui.h"
#include "engine/ui/Widget.h"

void UIJoystick::ClearEvent() {
    for (KXEvent<Vec2>* event : {&eventTouch, &eventTouchDirection, &eventStickDirection}) event->Clear();
    eventTouchEnd.Clear();
}
void UIJoystick::SetAlpha(float alpha) {
    if (auto* widget = Object().Get<Widget>()) widget->SetAlpha(alpha);
}

void UIJoystick::TouchPress(bool begins) {
    if (!begins) return End();
    m_bTouched = true;
    m_bFades = false;
    const auto* widget = Object().Get<Widget>();
    if (widget && widget->Alpha() == m_fFaded) SetAlpha(m_fBefore);
}
void UIJoystick::TouchDrag(Vec2 way) {
    if (!m_bTouched) return;
    m_vFinger = m_vFinger + way;
    const float length = m_vFinger.Length();
    PutStick(length > radius ? m_vFinger * (radius / length) : m_vFinger);
    constexpr float Still = 0.00001f;
    const auto DirectionOf = [](Vec2 v) { return v.Length() > Still ? v / v.Length() : Vec2{}; };
    const Vec2 moved = way * (2 / ScreenSize(Object()).y);
    eventTouch.CallBack(moved);
    eventTouchDirection.CallBack(DirectionOf(moved));
    eventStickDirection.CallBack(DirectionOf(m_vStick));
}
void UIJoystick::End() {
    if (!std::exchange(m_bTouched, false)) return;
    m_vFinger = {};
    PutStick({});
    if (const auto* widget = Object().Get<Widget>()) m_fBefore = m_fFaded = widget->Alpha();
    m_bFades = fadeOutAlpha > 0 && m_fBefore > fadeOutAlpha;
    m_fReleased = 0;
    eventTouchEnd.CallBack();
}
void UIJoystick::OnDisable() {
    End();
    m_bFades = false;
}
void UIJoystick::OnFrame() {
    if (!m_bFades || m_fFaded == fadeOutAlpha) return;
    m_fReleased += Time().UnscaledDelta();
    if (m_fReleased < fadeDelay) return;
    m_fFaded = Mix(m_fBefore, fadeOutAlpha, Clamp01((m_fReleased - fadeDelay) / fadeTime));
    SetAlpha(m_fFaded);
}
void UIJoystick::PutStick(Vec2 place) {
    m_vStick = place;
    if (stick) stick->place.SetLocalPosition({place.x, place.y, stick->place.LocalPosition().z});
}

DESCRIBE(UIJoystick)
