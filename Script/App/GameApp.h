#pragma once
// Starts what the command line asks for: the game in a window, a match with or without one, many matches, a team sheet.
#include "Script/App/StartOptions.h"
#include "Script/Game.h"

int RunGame(const StartOptions& options);  // the exit code
