#pragma once
// What a match announces on the bus: its steps, and the calls that a listener at the radio would hear. Screens, sounds
// and the radio follow these; the match itself asks for none of them.
#include "Script/Framework/EventManager.h"
#include "Script/Framework/MatchEnums.h"

class KXActor;

struct OnChangeStepEvent : GameEvent {
    eGameStep BeforeStep{}, NextStep{};
};

// A call of the umpire or of the play.
struct KXUIDecisionEvent : GameEvent {
    eDecisionUnit eUnit{};
    float m_fShowTime = 0;        // seconds
    float m_fFlyDistance = 0;     // metres
    KXActor* m_pActor = nullptr;  // whose it is; he lives while the notice is heard
    eActorType m_eChangePlayerType{};
    KXActor *m_pChangePlayerTo = nullptr, *m_pChangePlayerFrom = nullptr;  // who leaves, who comes in
};
