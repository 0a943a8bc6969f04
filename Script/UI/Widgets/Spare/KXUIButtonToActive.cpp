#include "Script/UI/Widgets/Spare/KXUIButtonToActive.h"

#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/scene/Component.h"
#include "engine/ui/Toggle.h"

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

DESCRIBE(KXUIButtonToActive)
