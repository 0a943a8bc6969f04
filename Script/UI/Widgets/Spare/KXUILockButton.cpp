/*
 * A click turns the touch box off and a delayed call turns it on again.
 */
#include "Script/UI/Widgets/Spare/KXUILockButton.h"

#include "engine/scene/Component.h"

void KXUILockButton::SetTouched(bool takesTouches) {
    if (auto* box = Object().Get<TouchBox>()) box->SetEnabled(takesTouches);
}
void KXUILockButton::OnLockButton() {
    const auto* box = Object().Get<TouchBox>();
    if (!box || !box->Enabled()) return;
    InActiveCollider();
    After(m_fLockTime, ::Call<&KXUILockButton::ActiveCollider>(this));
}
void KXUILockButton::OnDisable() {
    // Without this, an old call could cut short a lock begun after the object is shown again.
    CancelCalls();
    ActiveCollider();
}

DESCRIBE(KXUILockButton)
