#pragma once
#include "Script/Game.h"

// The step tables that no game mode names. Only the developer's tools ask for them, in a match against the computer.
NAMED_ENUM(eStepFamily, OfMode = 0,  // the table of the game mode
           Simulation,               // the simulator plays both sides
           Highlight,                // one ball of a simulation, staged as in an ordinary match
           Challenge,                // begins in a set situation, with the user in the field
           OnePlayer)                // the user steers only one player of his team
