#pragma once
// Outcomes of a pitch that are settled before it is thrown.
#include "Script/Game.h"

class KXSimulator : public Tracked {
public:
    eDecisionToPitchBall m_ePitchDecision = eDecisionToPitchBall::None;  // None: the catch decides
};
