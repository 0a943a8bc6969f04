#include "Script/UI/Widgets/KXUILockButton.h"

#include "engine/scene/Component.h"

DESCRIBE(KXUILockButton)
DESCRIBE(KXButtonPressDelayCall)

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

void KXButtonPressDelayCall::OnFrame() {
    if (!m_pButton || m_pButton->State() != ButtonState::Pressed) {
        m_dPressed = -1;
    } else if (m_dPressed < 0) {
        m_dPressed = Clock::Real();
    } else if (Clock::Real() - m_dPressed > static_cast<double>(m_fDelaySecond)) {
        onPress.Run();
    }
}
