#pragma once
// The log. Any thread may write to it. Listeners hear the lines of the game's own thread at once, those of other
// threads at the start of its next step.
#include <string>

#include "engine/base/Event.h"

namespace engine {

enum class Level { Plain, Warning, Error, Exception, Assertion };

struct LogLine {
    Level level = Level::Plain;
    std::string text, stack;
};

void Log(Level level, std::string text);
inline void Log(std::string text) { Log(Level::Plain, std::move(text)); }
void LogWarning(std::string text);
void LogError(std::string text);
void LogException(const std::exception& e);          // with the stack of its throw
void LogOnce(Level level, const std::string& text);  // one line a text and game
void ListenLog(Callback<const LogLine&> listener);

// The switch for debug lines. Ask it before building the text of one.
bool LogWanted();
void WantLog(bool wanted);

// Lines below this level are not printed on the terminal. Listeners still hear them.
void ShowLog(Level lowest);

}  // namespace engine
