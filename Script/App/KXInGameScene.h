#pragma once
// The scene of a match: loads what it needs, starts the match engine, and clears up after it.
#include "Script/Session/KXSceneManagerKXT.h"

class KXInGameScene : public KXBaseScene {
public:
    // For a match that is entered without anything before it. AccountIdx becomes the id of the user's test team.
    static void CreateTestTeams();
    static void ShowMatches();  // from now on every match of this game gets its picture, effects and sounds

    Routine<> OnEnter() override;
    Routine<> OnRelease() override;
    void OnUnloaded() override;
};
