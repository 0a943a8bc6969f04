#pragma once
// An empty folder for one test, removed with all that is in it when the test ends. Tests that run at the same time
// never share one.
#include <filesystem>

#include "engine/base/Secrets.h"

struct TemporaryFolder {
    TemporaryFolder() { std::filesystem::create_directories(path); }
    TemporaryFolder(const TemporaryFolder&) = delete;
    ~TemporaryFolder() {
        std::error_code ignored;
        std::filesystem::remove_all(path, ignored);
    }

    const std::filesystem::path path =
        std::filesystem::temp_directory_path() / ("baseball-test-" + engine::RandomHex(8));
};
