#pragma once
#include "Script/Game.h"

// Waits until the condition holds, for at most so many real seconds; whether it holds.
inline Routine<bool> Within(double seconds, std::function<bool()> condition) {
    for (; !condition(); seconds -= Time().UnscaledDelta()) {
        if (seconds <= 0) co_return false;
        co_await NextFrame();
    }
    co_return true;
}
