#pragma once
// Whether the game has been stopped by a failure. The exception handler sets it; the match and the screens obey it.
#include "Script/Game.h"

struct GameStop {
    static GameStop& Instance() { return Runtime::Current().Service<GameStop>(); }
    static GameStop Now() {  // also while the game is being destroyed
        const GameStop* stop = Runtime::Current().Find<GameStop>();
        return stop ? *stop : GameStop{};
    }
    static bool ShouldStop() {
        const GameStop stop = Now();
        return stop.bException || stop.bDestroyed;
    }

    bool bException = false;  // an exception is being shown
    bool bDestroyed = false;  // the application is ending
};
