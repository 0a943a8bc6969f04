#pragma once
// The first scene of a run: shows the title, installs the exception handler and goes on to the login.
#include "Script/Session/KXSceneManagerKXT.h"

class KXInitializeScene : public KXBaseScene {
public:
    void Init() override { Run(StartUp()); }

private:
    static Routine<> StartUp();
};
