#pragma once
// The scene between two matches: home plate in the evening, and a menu.
#include "Script/Session/KXSceneManagerKXT.h"

class KXLobbyScene : public KXBaseScene {
public:
    Routine<> OnEnter() override;
    Routine<> OnRelease() override;
};
