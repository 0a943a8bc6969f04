#pragma once
#include "engine/base/Log.h"
#include "engine/scene/Routine.h"

namespace engine {

// Runs a callback: what leaves it is logged, and the step goes on.
void Guarded(const auto& call) {
    try {
        call();
    } catch (const std::exception& e) {
        LogException(e);
    } catch (const Stopped&) {
    }
}

}  // namespace engine
