#include "Script/UI/Widgets/KXUIButtonToActive.h"

#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/scene/Component.h"
#include "engine/ui/Toggle.h"

DESCRIBE(KXUIButtonToActive)
DESCRIBE(KXUIToggleToActive)

namespace {
void SetTouched(TouchBox* pBox, bool bTouched) {
    if (pBox) pBox->SetEnabled(bTouched);
}
}  // namespace

void KXUIButtonToActive::SetState(ButtonState eState) {
    if (eState == m_eState) return;
    m_eState = eState;
    if (eState == ButtonState::Hover) return;
    Show(m_pTargetToDisable, eState == ButtonState::Disabled);
    Show(m_pTargetToPress, eState == ButtonState::Pressed);
    Show(m_pTargetToNormal, eState == ButtonState::Normal);
    SetTouched(m_pCollider, eState != ButtonState::Disabled);
}
void KXUIButtonToActive::SetReset() {
    if (m_bIsEnableToReset) SetState(ButtonState::Normal);
}
void KXUIButtonToActive::SetActive(bool bIsActive) {
    if (bIsActive != IsActive()) Object().SetActive(bIsActive);
}
void KXUIButtonToActive::SetEnableCollider(bool bIsEnable) { SetTouched(m_pCollider, bIsEnable); }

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
    m_eToggleState = GetToggleState() ? ButtonState::Pressed : ButtonState::Normal;
    SetReset();
}
void KXUIToggleToActive::OnFrame() {
    if (!m_pToggleComponent || m_eToggleState == ButtonState::Disabled) return;
    const ButtonState eState = GetToggleState() ? ButtonState::Pressed : ButtonState::Normal;
    if (eState != m_eToggleState) SetState(eState);
}
bool KXUIToggleToActive::GetToggleState() const { return m_pToggleComponent && m_pToggleComponent->Value(); }
void KXUIToggleToActive::SetEnableCollider(bool bIsEnable) { SetTouched(m_pCollider, bIsEnable); }
void KXUIToggleToActive::SetActiveToLockTarget(bool bIsActive) { Show(m_pTargetToLock, bIsActive); }
void KXUIToggleToActive::SetActiveToOnTarget(bool bIsActive) { Show(m_pTargetToOn, bIsActive); }
void KXUIToggleToActive::SetActiveToOffTarget(bool bIsActive) { Show(m_pTargetToOff, bIsActive); }
