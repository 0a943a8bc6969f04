#include "Script/UI/Widgets/Spare/KXUILockButton.h"

#include "engine/scene/Component.h"

void KXUILockButton::SetTouched(bool bTouched) {
    if (auto* pBox = Object().Get<TouchBox>()) pBox->SetEnabled(bTouched);
}
void KXUILockButton::OnLockButton() {
    const auto* pBox = Object().Get<TouchBox>();
    if (!pBox || !pBox->Enabled()) return;
    InActiveCollider();
    After(m_fLockTime, ::Call<&KXUILockButton::ActiveCollider>(this));
}
void KXUILockButton::OnDisable() {
    CancelCalls();
    ActiveCollider();
}

DESCRIBE(KXUILockButton)
