#pragma once

#include "engine/reflect/Reflect.h"

// The scenes of the game; content holds one of each name.
NAMED_ENUM(eSceneType, None = 0, Lobby, InGame, Tutorial, Login, Initialize, Test)
