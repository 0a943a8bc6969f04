#include "Script/Match/Step/KXSimulator.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Step/KXInGameTutorialKXT.h"

KXSimulator* Single::Simulator() {
    const KXGameEngineKXT* pEngine = KXGameEngineKXT::Living();
    return pEngine ? pEngine->Simulator() : nullptr;
}
KXInGameTutorialKXT* Single::InGameTutorial() { return &Runtime::Current().Service<KXInGameTutorialKXT>(); }
