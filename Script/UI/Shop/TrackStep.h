#pragma once
// The state of one step on any reward track: the pass, the trophy road, the growth fund, an event's track, a chain.
#include "Script/Game.h"

// Each name is also a look of the kit's reward tile and ticket. Normal: not reached yet.
NAMED_ENUM(StepState, Normal = 0, Ready, Taken, Locked)

struct TrackStep {
    int64_t progress = 0, threshold = 0;  // the player's points, and those that the step needs
    bool isTaken = false;
    bool isLocked = false;  // it needs a pass or a fund that the player lacks, or in a chain the step before it

    StepState State() const {
        if (isTaken) return StepState::Taken;
        if (isLocked) return StepState::Locked;
        return progress < threshold ? StepState::Normal : StepState::Ready;
    }
};
