#pragma once
// The scene of a match: loads what it needs, starts the match engine, and clears up after it.
#include "Script/Session/KXSceneManagerKXT.h"

class KXInGameScene : public KXBaseScene {
public:
    Routine<> OnEnter() override;
    Routine<> OnRelease() override;

private:
    static void CreateTestTeams();  // for a match that is entered without anything before it
};
