#pragma once
// Which class plays which step in which mode.
#include <memory>
#include <vector>

#include "Script/Framework/MatchEnums.h"

class KXBaseGameStep;

struct StepEntry {
    eGameStep eStep;
    std::unique_ptr<KXBaseGameStep> (*make)();
};
std::vector<StepEntry> GetStepTable(eGameStepType eType);
