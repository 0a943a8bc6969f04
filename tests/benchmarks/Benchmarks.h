/*
 * Gives benchmarks whole-number settings from the environment and one content, built once even
 * when several threads ask together.
 */
#pragma once
// What benchmarks of whole matches share.
#include <cstdlib>

#include "Script/Game.h"

inline int FromEnvironment(const char* name, int otherwise) {
    const char* value = std::getenv(name);
    // Text that is not a number counts as 0, not as otherwise.
    return value ? std::atoi(value) : otherwise;
}

inline std::shared_ptr<const Content> GameContent() {
    static const auto content =
        std::make_shared<const Content>(std::vector<std::filesystem::path>{BUILT_CONTENT, CONTENT});
    return content;
}
