// What a frame of a played match costs at 1280x720, by part: the match alone, with its screens, and all of it drawn.
#include <benchmark/benchmark.h>

#include "Script/App/MatchRun.h"
#include "Script/Framework/Single.h"
#include "Script/Game.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Presentation/Effects/MatchEffects.h"
#include "Script/Match/Presentation/Look/MatchPicture.h"
#include "Script/UI/Framework/BaseUI.h"
#include "Script/UI/InGame/KXUI_IngameMain.h"
#include "engine/app/Window.h"
#include "engine/render/Display.h"
#include "engine/scene/Loop.h"

namespace {

enum class Part { Match, Screens, Drawing };

void Dress(std::string_view uniform) {
    for (KXTeam* team : {Single::Engine()->GetTeamToHome(), Single::Engine()->GetTeamToAway()})
        team->CheatPlayerUnifrom(uniform, team == Single::Engine()->GetTeamToHome());
}

void FrameOfAMatch(benchmark::State& state, Part part, std::string_view uniform = {}) {
    const auto folder = std::filesystem::canonical("/proc/self/exe").parent_path() / "Content";  // the compiled one
    Runtime runtime(std::make_shared<const Content>(std::vector{folder}), 1);
    Runtime::Use use(runtime);
    ShowLog(Level::Assertion);
    StartMatch({1, 3, true});
    if (!uniform.empty()) Dress(uniform);
    std::string why;
    std::unique_ptr<Window> window;
    if (part == Part::Match) {
        KXUIManager::Instance()->Object().SetActive(false);
        for (const BaseUI* screen : All<BaseUI>()) screen->Object().SetActive(false);
    }
    if (part == Part::Drawing) {
        window = Window::Open({"Frames", 1280, 720, true, false}, why);
        TheDisplay().keepSmooth = false;  // as in the player's window
        SceneObject* show = Create("MatchPicture");
        show->Add<MatchPicture>();
        OpenIngameUI();
        show->Add<MatchEffects>();
    }
    const auto frame = [] { TheLoop().Step(Clock::TickLength / 2); };
    for (int i = 0; i < 300; ++i) frame();  // until the picture is as fine as the machine bears
    if (part == Part::Drawing && !window) state.SkipWithError(why.c_str());
    int64_t triangles = 0;
    for (auto _ : state) {
        frame();
        if (window) triangles += std::exchange(TheDevice().triangles, 0);
    }
    if (window) state.counters["triangles"] = {static_cast<double>(triangles), benchmark::Counter::kAvgIterations};
    TheLoop().Quit();
}
constexpr int PlayedOn = 20000;  // frames in which the match doesn't end
BENCHMARK_CAPTURE(FrameOfAMatch, Match, Part::Match)->Iterations(PlayedOn)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(FrameOfAMatch, Screens, Part::Screens)->Iterations(PlayedOn)->Unit(benchmark::kMicrosecond);
constexpr int Drawn = 200;  // the same moments, whatever the players wear
BENCHMARK_CAPTURE(FrameOfAMatch, Drawing, Part::Drawing)
    ->Iterations(Drawn)
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime();
BENCHMARK_CAPTURE(FrameOfAMatch, DrawingOfAThemeUniform, Part::Drawing, "Leopard")  // its pattern has most triangles
    ->Iterations(Drawn)
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime();

}  // namespace
