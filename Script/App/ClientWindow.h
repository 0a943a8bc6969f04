#pragma once
// The whole game in a window, from the title on. Unless the options name a server, it runs one of its own beside it.
#include "Script/App/StartOptions.h"
#include "Script/Game.h"

// Returns the exit code. Throws, with a message for the user, when the folder, the server or the window can't be had.
int ShowClient(std::shared_ptr<const Content> content, const StartOptions& options);

// For when the window is closed: line-ups and emojis are sent only as their screens close.
void CloseScreens();
