#pragma once
// Covers the changes of scene with the game's screens.
#include "Script/Session/KXSceneManagerKXT.h"

class ScreenCover : public SceneCover {
public:
    static void Install();  // from then on

    Routine<> Close(eSceneCover kind) override;
    void Open() override;
};
