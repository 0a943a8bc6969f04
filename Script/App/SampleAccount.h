#pragma once
// The one account with which screens are shown for pictures and tests: a player some weeks in, on a server in memory
// whose clock stands still.
#include "Script/Game.h"

namespace Server {
class Call;
class MemoryServer;
}  // namespace Server

// Starts that server and the platform services, and steps the loop until the player is logged in. From then on the
// server is stepped with the game, so requests get real answers.
void LoadSampleAccount();
Server::MemoryServer& SampleServer();  // after that
// Moves the server's calendar to that day, changes the account there, and logs in again.
void ChangeSampleAccount(std::optional<DateTime> day, const std::function<void(Server::Call&)>& change = {});
void EndSamplePass();  // the account has no season pass from then on
