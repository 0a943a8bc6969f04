// What a screen with a long list costs at 1280x720: opening it, and a frame while it scrolls.
#include <benchmark/benchmark.h>

#include "Script/App/SampleAccount.h"
#include "Script/App/ScreenViewer.h"
#include "Script/UI/Kit/KeyedList.h"
#include "engine/app/Window.h"
#include "engine/render/Display.h"
#include "engine/scene/Loop.h"
#include "engine/scene/Template.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Ui.h"

namespace {

struct Game {
    Runtime runtime{std::make_shared<const Content>(std::vector<std::filesystem::path>{BUILT_CONTENT}), 1};
    Runtime::Use use{runtime};

    Game() { LoadSampleAccount(); }
    // Runs before the members are destroyed, so the loop quits while the runtime is still there
    // and in use.
    ~Game() { TheLoop().Quit(); }
    static KeyedList& OpenList(int64_t rows) {
        auto& list = *Instantiate(Load<Template>("UI/Samples/Family/List"), &TheUi().Top())->GetDown<KeyedList>();
        // Every entry gets a newly made object, so no two rows share one, however long the list
        // is.
        std::vector<KeyedList::Entry> entries;
        while (std::ssize(entries) < rows) entries.push_back({std::make_shared<int>()});
        list.Show(std::move(entries), [](SceneObject& row, size_t index) {
            row.Below("Rank")->Get<Label>()->SetText(Format("{0}", index + 1));
        });
        // This step is part of the opening that OpenAList times. For ScrollAList it lies before
        // the timed loop.
        TheLoop().Step();
        return list;
    }
};

void OpenAList(benchmark::State& state) {
    const Game game;
    // Destroys the whole panel around the list, not just the list, so that panels don't gather
    // from one iteration to the next. The time therefore includes the closing.
    for (auto _ : state) Destroy(&Game::OpenList(state.range(0)).Object().GetUp<Panel>()->Object());
}
BENCHMARK(OpenAList)->Arg(200)->Arg(1000)->Unit(benchmark::kMillisecond);

void ScrollAList(benchmark::State& state) {
    const Game game;
    ScrollView& view = *Game::OpenList(state.range(0)).view;
    std::string why;
    const auto window = Window::Open({"List", 1280, 720, true, false}, why);
    if (!window) return state.SkipWithError(why.c_str());
    TheDisplay().keepSmooth = false;  // as in the player's window
    RenderStill();
    for (auto _ : state) {
        // Moving the view and stepping the loop together make one iteration, so the time is that
        // of a frame with scrolling in it.
        view.MoveRelative({0, 3});
        TheLoop().Step();
    }
}
BENCHMARK(ScrollAList)->Arg(200)->Arg(1000)->Unit(benchmark::kMillisecond);

}  // namespace
