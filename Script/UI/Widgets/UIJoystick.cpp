#include "Script/UI/Widgets/UIJoystick.h"

#include "engine/scene/Component.h"
#include "engine/ui/Ui.h"
#include "engine/ui/Widget.h"

void UIJoystick::ClearEvent() {
    for (KXEvent<Vec2>* pEvent : {&eventTouch, &eventTouchDirection, &eventStickDirection}) pEvent->Clear();
    eventTouchEnd.Clear();
}
void UIJoystick::SetAlpha(float fAlpha) {
    if (auto* pWidget = Object().Get<Widget>()) pWidget->SetAlpha(fAlpha);
}

void UIJoystick::TouchPress(bool begins) {
    if (!begins) return End();
    m_bTouched = true;
    m_bFades = false;
    const auto* pWidget = Object().Get<Widget>();
    if (pWidget && pWidget->Alpha() == m_fFaded) SetAlpha(m_fBefore);
}
void UIJoystick::TouchDrag(Vec2 vUnits) {
    if (!m_bTouched) return;
    m_vFinger = m_vFinger + vUnits;
    const float fLength = m_vFinger.Length();
    PutStick(fLength > radius ? m_vFinger * (radius / fLength) : m_vFinger);
    constexpr float Still = 0.00001f;
    const auto DirectionOf = [](Vec2 v) { return v.Length() > Still ? v / v.Length() : Vec2{}; };
    const Vec2 vMoved = vUnits * (2 / ScreenSize(Object()).y);
    eventTouch.CallBack(vMoved);
    eventTouchDirection.CallBack(DirectionOf(vMoved));
    eventStickDirection.CallBack(DirectionOf(m_vStick));
}
void UIJoystick::End() {
    if (!std::exchange(m_bTouched, false)) return;
    m_vFinger = {};
    PutStick({});
    if (const auto* pWidget = Object().Get<Widget>()) m_fBefore = m_fFaded = pWidget->Alpha();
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
void UIJoystick::PutStick(Vec2 vPlace) {
    m_vStick = vPlace;
    if (stick) stick->place.SetLocalPosition({vPlace.x, vPlace.y, stick->place.LocalPosition().z});
}

DESCRIBE(UIJoystick)
