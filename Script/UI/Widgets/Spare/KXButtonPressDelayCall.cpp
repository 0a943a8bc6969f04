#include "Script/UI/Widgets/Spare/KXButtonPressDelayCall.h"

void KXButtonPressDelayCall::OnFrame() {
    if (!m_pButton || m_pButton->State() != ButtonState::Pressed) {
        m_dPressed = -1;
    } else if (m_dPressed < 0) {
        m_dPressed = Clock::Real();
    } else if (Clock::Real() - m_dPressed > static_cast<double>(m_fDelaySecond)) {
        onPress.Run();
    }
}

DESCRIBE(KXButtonPressDelayCall)
