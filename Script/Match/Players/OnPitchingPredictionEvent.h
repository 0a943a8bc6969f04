#pragma once
// Told on the bus when the batter's skill knows the pitch before it is thrown.
#include "Script/Framework/Enums/Pitch.h"
#include "Script/Framework/EventManager.h"

struct OnPitchingPredictionEvent : GameEvent {
    ePitchType eType = ePitchType::None;
};
