// What a game waits for its tables: the first one of a content, and every other one after it; and what a tick pays.
#include <benchmark/benchmark.h>

#include "Script/Data/KFS/TableCompiler.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/PresentationTables.h"
#include "Script/Framework/Single.h"
#include "engine/scene/Loop.h"
#include "tests/TemporaryFolder.h"

namespace {

// Compiles the tables once into a temporary folder, which has to outlive the contents opened on
// it. Each call of Open makes a separate Content over the same files, with the compiled folder
// listed before the source.
struct CompiledTables {
    const std::filesystem::path source = CONTENT;
    const TemporaryFolder folder;
    CompiledTables() { KFS::TableCompiler(source / "Tables").Write(folder.path); }
    std::shared_ptr<const Content> Open() const {
        return std::make_shared<const Content>(std::vector{folder.path, source});
    }
};

// The destructor's body runs before the members go, so the loop quits while the runtime is still
// in use.
struct Game {
    explicit Game(std::shared_ptr<const Content> content) : runtime(std::move(content), 1), use(runtime) {
        ShowLog(Level::Assertion);
    }
    ~Game() { TheLoop().Quit(); }
    Runtime runtime;
    Runtime::Use use;
};

// With first set, each iteration gets a new content, so nothing that a content keeps from an
// earlier load can help. Otherwise the iterations share one. Only LoadTables is timed; making and
// ending the game is not.
void LoadTables(benchmark::State& state, bool first) {
    const CompiledTables tables;
    auto content = tables.Open();
    for (auto _ : state) {
        state.PauseTiming();
        if (first) content = tables.Open();
        auto game = std::make_unique<Game>(content);
        state.ResumeTiming();
        if (!Single::TableData()->LoadTables()) {
            state.SkipWithError("A table failed");
            break;
        }
        state.PauseTiming();
        // Ends this game before the next iteration makes another, so two runtimes are never in use
        // together.
        game.reset();
        state.ResumeTiming();
    }
}
BENCHMARK_CAPTURE(LoadTables, FirstGame, true)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(LoadTables, NextGame, false)->Unit(benchmark::kMillisecond);

// Cues of 22 players, each asked for sounds and effects.
void AskForCues(benchmark::State& state) {
    const CompiledTables tables;
    Game game(tables.Open());
    Single::TableData()->LoadTables();
    const std::string clips[] = {"FielderR_Run_Normal_24", "FielderL_Stand_Ready_30", "HitterR_Stand_Loop_60",
                                 "RunnerR_Run_Fast_20"};
    int frame = 0;
    for (auto _ : state) {
        ++frame;
        // One iteration is 44 lookups, two for each player. The frame number goes round from 0 to
        // 29.
        for (int player = 0; player < 22; ++player) {
            const std::string& clip = clips[player % 4];
            benchmark::DoNotOptimize(TableOf<AnimationSoundTable>().GetAnimationSound(clip, frame % 30));
            benchmark::DoNotOptimize(TableOf<AnimationEffectTable>().GetAnimationEffect(clip, frame % 30));
        }
    }
}
BENCHMARK(AskForCues);

}  // namespace
