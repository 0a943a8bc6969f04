#pragma once
// The scene of a match: loads what it needs, starts the match engine, and clears up after it.
#include "Script/Session/KXSceneManagerKXT.h"

class KXInGameScene : public KXBaseScene {
public:
    static void CreateTestTeams();  // for a match that is entered without anything before it
    static void ShowMatches();      // from now on every match of this game gets its picture, effects and sounds

    Routine<> OnEnter() override;
    Routine<> OnRelease() override;
    void OnUnloaded() override;
};
