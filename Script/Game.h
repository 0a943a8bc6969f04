#pragma once
// The precompiled header of the game: the engine's basic types and the enumerations that the whole game shares.
#include "engine/Engine.h"

#include "Script/Framework/Enums.h"

using namespace engine;
