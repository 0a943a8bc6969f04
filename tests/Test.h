#pragma once
// A fresh game in a line: TestGame game; game.Steps(30);
#include <gtest/gtest.h>

#include <thread>

#include "engine/Engine.h"
#include "engine/scene/Loop.h"

namespace engine {

std::shared_ptr<const Content> TestContent();  // the game's own, compiled

class TestGame {
public:
    explicit TestGame(uint64_t seed = 1, std::shared_ptr<const Content> content = TestContent(),
                      std::filesystem::path playersFolder = {})
        : runtime(std::move(content), seed, std::move(playersFolder)), m_use(runtime) {
        ListenLog(Callback<const LogLine&>(nullptr, "TestGame", [this](const LogLine& line) {
            log.push_back(line);
            if (line.level >= Level::Exception && !exceptionsWanted) ADD_FAILURE() << line.text << "\n" << line.stack;
            if (line.level == Level::Error && !errorsWanted && !exceptionsWanted)
                ADD_FAILURE() << "An error was logged, and the test has not set errorsWanted: " << line.text;
        }));
    }
    ~TestGame() { TheLoop().Quit(); }
    void Step() { TheLoop().Step(); }
    void Steps(int count) { TheLoop().Steps(count); }
    bool Logged(std::string_view part) const {
        return std::any_of(log.begin(), log.end(),
                           [&](const LogLine& l) { return l.text.find(part) != std::string::npos; });
    }

    Runtime runtime;
    std::vector<LogLine> log;
    bool errorsWanted = false;      // else a logged error fails the test
    bool exceptionsWanted = false;  // the same for exceptions, and allows errors too

private:
    Runtime::Use m_use;
};

// Steps the game until a worker has brought that about, however busy the machine is; false if it never does.
inline bool AwaitWorker(const std::function<bool()>& done) {
    constexpr double Longest = 60;  // seconds
    for (const double limit = Clock::Real() + Longest; !done() && Clock::Real() < limit; TheLoop().Step())
        std::this_thread::yield();
    return done();
}

}  // namespace engine

using namespace engine;
