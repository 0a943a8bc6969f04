#pragma once
// Which class plays which step in which mode.
#include <memory>
#include <vector>

#include "Script/Framework/Enums/StepSet.h"
#include "Script/Framework/MatchEnums.h"
#include "Script/Match/Step/StepFamily.h"

class KXBaseGameStep;

struct StepEntry {
    eGameStep eStep;
    std::unique_ptr<KXBaseGameStep> (*make)();
};

// Most tables are written as another one with its differences.
struct StepTable {
    StepTable& Add(std::initializer_list<StepEntry> list);
    StepTable& Replace(std::initializer_list<StepEntry> list);
    StepTable& Remove(StepSet steps);

    std::vector<StepEntry> Rows;
};

StepTable GetStepTable(eGameStepType type);
StepTable GetStepTable(eGameStepType type, eStepFamily family);
