#pragma once
// The dialogue that asks the player to rate the app, and on a yes opens its page in the store.
#include "Script/Game.h"

struct NativeReviewRequest {
    static bool IsDone();  // the player has agreed to rate it
    static Routine<> IRequestReview();
};
