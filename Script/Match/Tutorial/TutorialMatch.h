#pragma once
// The match in which a new player learns to pitch and bat.
#include "Script/Framework/Enums/Progress.h"

// Sets the game mode and builds the two fixed teams, the player's at home. The caller then goes to the match scene.
void PrepareTutorialMatch();

// Stores how far the player has come, here and on the server. It doesn't wait for the answer.
void SendTutorialProgress(eTutorialStep progress);
void LeaveTutorialMatch(eTutorialStep progress);  // does that, and goes to the lobby
