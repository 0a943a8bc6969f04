#pragma once
// Keeps a finished match at its result until the result screen, or a timer in its place, lets it go on.
#include "Script/Game.h"

struct ResultGate {
    static ResultGate& Instance() { return Runtime::Current().Service<ResultGate>(); }

    bool m_bPossibleNextStep = false;
};
