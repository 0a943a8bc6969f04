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

// Moments inside a step, which sound, vibration and effects follow. "Own" means by the user's side.
NAMED_ENUM(eMatchMoment, None = 0,
           FoulRuled,     // not for a bunt with two strikes, which is an out
           WalkGranted,   // the pitch of an intentional walk has been caught
           OwnStrikeOut,  // his pitcher has struck the batter out
           OwnHomeRun,
           HomeRunFrozen,  // the scene that freezes the batter inside an effect begins
           HomeRunFlies,   // the ball is seen flying: at once, or when the freeze or the replay is over
           HomeRunLanded,
           ExtraInning)  // an extra inning begins, with runners on base

struct OnMatchMomentEvent : GameEvent {
    eMatchMoment eMoment{};
};
