#include "Script/UI/InGame/Pitching/KXUIInGameToPitcherStep2TraceTarget.h"

#include "Script/UI/InGame/Pitching/KXUISelectPitchTypeButton.h"

void KXUIInGameToPitcherStep2TraceTarget::OnLate() {
    m_pTarget = nullptr;
    for (const auto& button : m_pButtons)
        if (button && button->IsSelected()) m_pTarget = &button->Object();
    KXUIInGameToTraceTarget::OnLate();
}

DESCRIBE(KXUIInGameToPitcherStep2TraceTarget)
