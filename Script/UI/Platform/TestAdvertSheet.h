#pragma once
// The card that plays in place of a rewarded video. It counts down and then answers yes by itself.
#include "Script/UI/Platform/StandInSheet.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"

class TestAdvertSheet : public StandInSheet {
public:
    static constexpr UIInfoAttribute UIInfo = InfoOf("UI/Prefab/Platform/TestAdvertSheet");

    void Play(float seconds) { Start(CountDown(seconds)); }

    Ref<Label> secondsLeft;
    Ref<ProgressBar> progress;
    FIELDS_AFTER(StandInSheet, secondsLeft, progress)

private:
    Routine<> CountDown(float seconds);
};
