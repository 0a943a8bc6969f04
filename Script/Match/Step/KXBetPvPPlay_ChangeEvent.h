#pragma once
// Carries out the substitutions that the relay has granted in a ranked match, and shows them one after the other.
#include <deque>

#include "Script/Match/Peer/PanelFacts.h"
#include "Script/Match/Step/KXBaseGameStep.h"

class KXBetPvPPlay_ChangeEvent : public KXBaseGameStep {
public:
    void InitialStep() override;
    void FinalStep() override;

private:
    void UpdateInPlayerList();
    void MoveNextEvent();
    static void ShowAttacker(KXActor& player);
    static void ShowDefender(KXActor& player);

    std::deque<PanelFacts::Substitution> m_inList;  // still to be shown
};
