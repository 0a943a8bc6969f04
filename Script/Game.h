#pragma once
// What every source of the game sees: the engine's ground and the enumerations that the whole game shares. Precompiled.
#include "engine/Engine.h"

#include "Script/Framework/Enums.h"

using namespace engine;
