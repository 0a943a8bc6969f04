#pragma once
// The sample player among others, for the pictures and tests of club and league screens.
#include "Script/Records/SampleWorld.h"

namespace Server {

class MemoryServer;

// Plays the scene's past with the server's own operations, and leaves the clock at its present. The server must have
// no computer-run accounts and no club yet, and its clock must stand on a Wednesday.
void StageSampleScene(MemoryServer& server, int64_t player, SampleWorld::Scene scene);

}  // namespace Server
