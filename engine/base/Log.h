#pragma once
// The log. Any thread may write; listeners hear the stepping thread's lines at once, others in the next step.
#include <string>

#include "engine/base/Event.h"

namespace engine {

enum class Level { Plain, Warning, Error, Exception, Assertion };

struct LogLine {
    Level level = Level::Plain;
    std::string text, stack;
    bool otherThread = false;
};

void Log(Level level, std::string text);
inline void Log(std::string text) { Log(Level::Plain, std::move(text)); }
void LogWarning(std::string text);
void LogError(std::string text);
void LogException(const std::exception& e);          // with the stack of its throw
void LogOnce(Level level, const std::string& text);  // one line a text and game
void ListenLog(Callback<const LogLine&> listener);

// The debug switch: off, texts of the match's running commentary are not even built.
bool LogWanted();
void WantLog(bool wanted);

// Plain lines below this level stay off the terminal (listeners still hear them).
void ShowLog(Level lowest);

}  // namespace engine
