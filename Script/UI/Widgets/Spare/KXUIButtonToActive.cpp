/*
 * Turns a button state into what is seen and touched: SetState shows the matching object, hides
 * the other two and takes touches unless disabled.
 */
#include "Script/UI/Widgets/Spare/KXUIButtonToActive.h"

#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/scene/Component.h"
#include "engine/ui/Toggle.h"

namespace {
void SetTouched(TouchBox* box, bool takesTouches) {
    if (box) box->SetEnabled(takesTouches);
}
}  // namespace

void KXUIButtonToActive::SetState(ButtonState state) {
    // A repeated state changes nothing, so a template must begin with its normal look shown, as
    // m_eState begins at Normal.
    if (state == m_eState) return;
    m_eState = state;
    // Hover is remembered but keeps the looks and touch box of the state before.
    if (state == ButtonState::Hover) return;
    Show(m_pTargetToDisable, state == ButtonState::Disabled);
    Show(m_pTargetToPress, state == ButtonState::Pressed);
    Show(m_pTargetToNormal, state == ButtonState::Normal);
    SetTouched(m_pCollider, state != ButtonState::Disabled);
}
void KXUIButtonToActive::SetReset() {
    if (m_bIsEnableToReset) SetState(ButtonState::Normal);
}
void KXUIButtonToActive::SetActive(bool isActive) {
    if (isActive != IsActive()) Object().SetActive(isActive);
}
void KXUIButtonToActive::SetEnableCollider(bool enabled) { SetTouched(m_pCollider, enabled); }

DESCRIBE(KXUIButtonToActive)
