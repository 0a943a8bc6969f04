/*
 * Finds the simulator through the living engine, and gives null when no engine lives.
 */
#include "Script/Match/Step/KXSimulator.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"

KXSimulator* Single::Simulator() {
    const KXGameEngineKXT* pEngine = KXGameEngineKXT::Living();
    return pEngine ? pEngine->Simulator() : nullptr;
}
