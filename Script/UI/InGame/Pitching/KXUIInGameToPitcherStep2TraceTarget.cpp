#include "Script/UI/InGame/Pitching/KXUIInGameToPitcherStep2TraceTarget.h"

#include "Script/UI/InGame/Pitching/KXUISelectPitchTypeButton.h"

void KXUIInGameToPitcherStep2TraceTarget::OnLate() {
    m_pTarget = nullptr;
    for (const auto& pButton : m_pButtons)
        if (pButton && pButton->IsSelected()) m_pTarget = &pButton->Object();
    KXUIInGameToTraceTarget::OnLate();
}

DESCRIBE(KXUIInGameToPitcherStep2TraceTarget)
