#pragma once
// The log lines of the table format. They go to the game's log, from any thread.
#include <string>

#include "engine/base/Log.h"

namespace KFS {

struct KFSLogger {
    enum class LogLevel { Debug, Info, Warn, Error };
    static void Log(LogLevel level, std::string message) {
        engine::Log(level == LogLevel::Error  ? engine::Level::Error
                    : level == LogLevel::Warn ? engine::Level::Warning
                                              : engine::Level::Plain,
                    std::move(message));
    }
};

}  // namespace KFS
