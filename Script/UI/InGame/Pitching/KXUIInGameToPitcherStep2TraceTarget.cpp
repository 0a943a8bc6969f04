#include "Script/UI/InGame/Pitching/KXUIInGameToPitcherStep2TraceTarget.h"

#include "Script/UI/InGame/Pitching/KXUISelectPitchTypeButton.h"

DESCRIBE(KXUIInGameToPitcherStep2TraceTarget)

void KXUIInGameToPitcherStep2TraceTarget::OnLate() {
    m_pTarget = nullptr;
    for (const auto& pButton : m_pButtons)
        if (pButton && pButton->IsSelected()) m_pTarget = &pButton->Object();
    KXUIInGameToTraceTarget::OnLate();
}
