#pragma once
// What the host of a server can do to accounts from its standard input.
#include "Script/Game.h"

namespace Server {

class GameServer;

extern const char* const HostCommandList;

// Runs a "gift" or "ban" line and returns what to tell the host: that it is done, or why not.
std::string RunHostCommand(GameServer& server, std::string_view line);

}  // namespace Server
