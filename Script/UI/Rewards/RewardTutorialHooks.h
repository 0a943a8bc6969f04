#pragma once
// Where the lobby tutorial meets the chest slots and the reward sequence. The lobby scene clears it when it starts.
#include "Script/Game.h"

struct RewardTutorialHooks {
    static RewardTutorialHooks& Current() { return Runtime::Current().Service<RewardTutorialHooks>(); }

    // Set for the tutorial.
    Callback<> act_TutorialBox;       // a tap on the slot of the tutorial chest
    Callback<> act_RewardboxesClick;  // a tap on the reward sequence that runs
    bool mRewardBoxOpen = false;      // a slot has shown a chest that is ready

    // Set by the tutorial.
    Callback<> act_RewardBoxEnd;  // runs when the reward sequence closes
    bool TutoBoxOpenEnd = false;  // the reward sequence ignores taps; each run clears it
    bool isTutorialOpen = false;  // a tap on a waiting chest starts it, and no chest popup opens
};
