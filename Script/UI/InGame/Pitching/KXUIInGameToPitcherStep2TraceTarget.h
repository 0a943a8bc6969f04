#pragma once
// Keeps its object on the selected pitch button. Without a selection nothing of it is drawn.
#include "Script/UI/InGame/Substitution/KXUIInGameToTraceTarget.h"

class KXUISelectPitchTypeButton;

class KXUIInGameToPitcherStep2TraceTarget : public KXUIInGameToTraceTarget {
public:
    void OnLate() override;

    std::vector<Ref<KXUISelectPitchTypeButton>> m_pButtons;
    FIELDS_AFTER(KXUIInGameToTraceTarget, m_pButtons)
};
