#pragma once
// The one account with which screens are shown for pictures and tests: a player some weeks in, on a server in memory
// whose clock stands still.

namespace Server {
class MemoryServer;
}

// Starts that server and the platform services, and steps the loop until the player is logged in. From then on the
// server is stepped with the game, so requests get real answers.
void LoadSampleAccount();
Server::MemoryServer& SampleServer();  // after that
