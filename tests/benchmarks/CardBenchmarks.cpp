// What a screen of 200 player cards, the shop and the lobby cost at 1280x720.
// CPU is the main thread's time, Time the wall's.
#include <benchmark/benchmark.h>

#include <ctime>

#include "Script/App/SampleAccount.h"
#include "Script/DevTools/ControlSheets.h"
#include "Script/Game.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Kit/ListBox.h"
#include "Script/UI/Shop/Shop.h"
#include "engine/app/Window.h"
#include "engine/base/Clock.h"
#include "engine/render/Display.h"
#include "engine/render/Pictures.h"
#include "engine/scene/Loop.h"
#include "engine/ui/ScrollView.h"

namespace {

constexpr int CardCount = 200;
constexpr double FrameSeconds = 1.0 / 60;

// A running game with the sample account and a hidden window that paces itself as the player's does.
struct Game {
    Game() {
        ShowLog(Level::Error);
        LoadSampleAccount();
        std::string why;
        window = Window::Open({"Cards", 1280, 720, true, false}, why);
        TheDisplay().keepSmooth = false;
        Frame();
    }
    ~Game() { TheLoop().Quit(); }
    static void Frame() {
        TheLoop().Step(FrameSeconds);
        TheDevice().Finish();
    }

    Runtime runtime{std::make_shared<const Content>(
                        std::vector{std::filesystem::canonical("/proc/self/exe").parent_path() / "Content"}),
                    1};
    Runtime::Use use{runtime};
    std::unique_ptr<Window> window;
};

double ThreadSeconds() {
    timespec used{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &used);
    return static_cast<double>(used.tv_sec) + 1e-9 * static_cast<double>(used.tv_nsec);
}

ScrollView& OpenCollection() { return OpenCardCollection(CardCount); }
ScrollView& OpenShop() { return *KXUIManager::Instance()->OpenUI<Shop>()->m_shelf->view; }

// Until its first frame is drawn, with an empty pool and no picture painted yet.
void Open(benchmark::State& state, ScrollView& (*open)()) {
    for (auto _ : state) {
        state.PauseTiming();
        auto game = std::make_unique<Game>();
        state.ResumeTiming();
        open();
        Game::Frame();
        state.PauseTiming();
        int frames = 1;
        double longest = 0, busiest = 0;
        for (; ThePictures().Waiting(); ++frames) {
            const double start = Clock::Real(), startOfThread = ThreadSeconds();
            Game::Frame();
            longest = std::max(longest, Clock::Real() - start);
            busiest = std::max(busiest, ThreadSeconds() - startOfThread);
        }
        state.counters["longest later frame, wall ms"] = 1000 * longest;
        state.counters["longest later frame, CPU ms"] = 1000 * busiest;
        state.counters["frames until all photos show"] = frames;
        game.reset();
        state.ResumeTiming();
    }
}
BENCHMARK_CAPTURE(Open, Cards, OpenCollection)->Unit(benchmark::kMillisecond)->Iterations(3);
BENCHMARK_CAPTURE(Open, Shop, OpenShop)->Unit(benchmark::kMillisecond)->Iterations(3);

// One frame of 240 from one end to the other. The first time, every photo is painted on the way.
void Scroll(benchmark::State& state, ScrollView& (*open)(), int passesBefore) {
    constexpr int Frames = 240;
    Game game;
    ScrollView& view = open();
    int frame = 0;
    const auto scroll = [&] {
        const float part = static_cast<float>(frame++ % Frames) / Frames;
        view.SetDragAmount(view.MovesHorizontally() ? part : 0, view.MovesVertically() ? part : 0);
        Game::Frame();
    };
    while (frame < passesBefore * Frames) scroll();
    for (auto _ : state) scroll();
}
BENCHMARK_CAPTURE(Scroll, CardsFirstTime, OpenCollection, 0)->Unit(benchmark::kMillisecond)->Iterations(240);
BENCHMARK_CAPTURE(Scroll, CardsAgain, OpenCollection, 1)->Unit(benchmark::kMillisecond)->Iterations(240);
BENCHMARK_CAPTURE(Scroll, ShopFirstTime, OpenShop, 0)->Unit(benchmark::kMillisecond)->Iterations(240);
BENCHMARK_CAPTURE(Scroll, ShopAgain, OpenShop, 1)->Unit(benchmark::kMillisecond)->Iterations(240);

// One frame of the lobby, once its pictures are painted.
void DrawLobby(benchmark::State& state) {
    Game game;
    ScreenSample::Find("Lobby")->open();
    do Game::Frame();
    while (ThePictures().Waiting());
    for (auto _ : state) Game::Frame();
}
BENCHMARK(DrawLobby)->Unit(benchmark::kMillisecond)->Iterations(120);

}  // namespace
