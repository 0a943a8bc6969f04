#pragma once
// The match in which a new player learns to pitch and bat.

// Sets the game mode and builds the two fixed teams, the player's at home. The caller then goes to the match scene.
void PrepareTutorialMatch();
