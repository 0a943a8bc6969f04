#pragma once
// Starts what the command line asks for: the game in a window, a match without one, many matches, a team sheet.
#include "Script/Game.h"
#include "engine/app/Options.h"

int RunGame(const StartOptions& options);  // the exit code
