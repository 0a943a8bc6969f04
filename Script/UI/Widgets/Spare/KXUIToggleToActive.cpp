#include "Script/UI/Widgets/Spare/KXUIToggleToActive.h"

#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/ui/Toggle.h"

void KXUIToggleToActive::SetState(ButtonState eState) {
    if (!m_pToggleComponent) return;
    m_eToggleState = eState;
    if (eState == ButtonState::Hover) return;
    m_pToggleComponent->Set(eState == ButtonState::Pressed);
    SetActiveToLockTarget(eState == ButtonState::Disabled);
    SetActiveToOnTarget(eState == ButtonState::Pressed);
    SetActiveToOffTarget(eState == ButtonState::Normal);
    SetEnableCollider(eState != ButtonState::Disabled);
}
void KXUIToggleToActive::SetReset() {
    if (m_pToggleComponent && m_bIsEnableToReset) SetState(m_bStartsOn ? ButtonState::Pressed : ButtonState::Normal);
}
void KXUIToggleToActive::OnCreate() { m_bStartsOn = GetToggleState(); }
void KXUIToggleToActive::OnEnable() {
    if (!m_pToggleComponent) return;
    if (m_bIsEnableToReset) SetReset();
    else SetState(GetToggleState() ? ButtonState::Pressed : ButtonState::Normal);
}
void KXUIToggleToActive::OnFrame() {
    if (!m_pToggleComponent || m_eToggleState == ButtonState::Disabled) return;
    const ButtonState eState = GetToggleState() ? ButtonState::Pressed : ButtonState::Normal;
    if (eState != m_eToggleState) SetState(eState);
}
bool KXUIToggleToActive::GetToggleState() const { return m_pToggleComponent && m_pToggleComponent->Value(); }
void KXUIToggleToActive::SetEnableCollider(bool bIsEnable) {
    if (m_pCollider) m_pCollider->SetEnabled(bIsEnable);
}
void KXUIToggleToActive::SetActiveToLockTarget(bool bIsActive) { Show(m_pTargetToLock, bIsActive); }
void KXUIToggleToActive::SetActiveToOnTarget(bool bIsActive) { Show(m_pTargetToOn, bIsActive); }
void KXUIToggleToActive::SetActiveToOffTarget(bool bIsActive) { Show(m_pTargetToOff, bIsActive); }

DESCRIBE(KXUIToggleToActive)
