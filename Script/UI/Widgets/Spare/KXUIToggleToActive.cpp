/*
 * Keeps a toggle, three objects and a touch box in step with one state. SetState writes all of
 * them, while OnFrame reads the toggle back, so a change made to the toggle elsewhere also reaches
 * the objects.
 */
#include "Script/UI/Widgets/Spare/KXUIToggleToActive.h"

#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/ui/Toggle.h"

void KXUIToggleToActive::SetState(ButtonState state) {
    if (!m_pToggleComponent) return;
    m_eToggleState = state;
    // Hover leaves toggle and looks alone, and OnFrame replaces it with the toggle's own state.
    if (state == ButtonState::Hover) return;
    // Disabling also switches the toggle off, so its earlier value is lost.
    m_pToggleComponent->Set(state == ButtonState::Pressed);
    SetActiveToLockTarget(state == ButtonState::Disabled);
    SetActiveToOnTarget(state == ButtonState::Pressed);
    SetActiveToOffTarget(state == ButtonState::Normal);
    SetEnableCollider(state != ButtonState::Disabled);
}
void KXUIToggleToActive::SetReset() {
    if (m_pToggleComponent && m_bIsEnableToReset) SetState(m_bStartsOn ? ButtonState::Pressed : ButtonState::Normal);
}
// Remembers the template's value before any state is set, for SetReset to return to.
void KXUIToggleToActive::OnCreate() { m_bStartsOn = GetToggleState(); }
void KXUIToggleToActive::OnEnable() {
    if (!m_pToggleComponent) return;
    // Either way a disabled state ends when the object is enabled again.
    if (m_bIsEnableToReset) SetReset();
    else SetState(GetToggleState() ? ButtonState::Pressed : ButtonState::Normal);
}
void KXUIToggleToActive::OnFrame() {
    // Disabled has no counterpart in the toggle's value; without this check the next frame would
    // turn it into Normal.
    if (!m_pToggleComponent || m_eToggleState == ButtonState::Disabled) return;
    const ButtonState state = GetToggleState() ? ButtonState::Pressed : ButtonState::Normal;
    if (state != m_eToggleState) SetState(state);
}
bool KXUIToggleToActive::GetToggleState() const { return m_pToggleComponent && m_pToggleComponent->Value(); }
void KXUIToggleToActive::SetEnableCollider(bool enabled) {
    if (m_pCollider) m_pCollider->SetEnabled(enabled);
}
void KXUIToggleToActive::SetActiveToLockTarget(bool isActive) { Show(m_pTargetToLock, isActive); }
void KXUIToggleToActive::SetActiveToOnTarget(bool isActive) { Show(m_pTargetToOn, isActive); }
void KXUIToggleToActive::SetActiveToOffTarget(bool isActive) { Show(m_pTargetToOff, isActive); }

DESCRIBE(KXUIToggleToActive)
