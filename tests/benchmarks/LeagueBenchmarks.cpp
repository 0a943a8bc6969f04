// What the world ranking with 1,000 rows and the league screen cost at 1280x720: opening, and a frame of scrolling.
#include <benchmark/benchmark.h>

#include "Script/App/SampleAccount.h"
#include "Script/App/ScreenViewer.h"
#include "Script/Records/Rankings.h"
#include "Script/UI/Kit/KeyedList.h"
#include "Script/UI/Leagues/LeagueInfoMain.h"
#include "Script/UI/Leagues/Popup_WorldRanking.h"
#include "engine/app/Window.h"
#include "engine/render/Display.h"
#include "engine/scene/Loop.h"
#include "engine/ui/ScrollView.h"

namespace {

// The runtime is put in use before the constructor's body runs, because the sample account is
// loaded into the current game.
struct LeagueGame {
    Runtime runtime{std::make_shared<const Content>(std::vector<std::filesystem::path>{BUILT_CONTENT}), 1};
    Runtime::Use use{runtime};

    LeagueGame() { LoadSampleAccount(); }
    ~LeagueGame() { TheLoop().Quit(); }
};

// Fills the popup with made-up rows and returns its scroll view, which belongs to the screen and
// not to the caller.
ScrollView& OpenRanking() {
    constexpr int Ranks = 1000, Pictures = 20;
    Popup_WorldRanking::Entries entries;
    for (int rank = 1; rank <= Ranks; ++rank) {
        auto& entry = *entries.emplace_back(std::make_shared<PacketData::pd_WorldClassRankingData>());
        entry.rank = entry.wc_prev_rank = rank;
        entry.wc_prev_reward = 1;
        // Points fall from 7999 at rank 1 to 7000 at rank 1000, so ordering by points agrees with
        // the ranks.
        entry.elo_point = 8000 - rank;
        entry.nickname = Format("Player {0}", rank);
        // Twenty icons take turns, 10001 to 10020: rank 1 gets 10002 and rank 20 gets 10001.
        entry.equip_icon_idn = 10001 + rank % Pictures;
        entry.equip_frame_idn = 20001;
        entry.club_logo = PacketData::eClubLogo::COBRAS;
        entry.club_name = Format("Club {0}", rank);
    }
    auto& screen = *KXUIManager::Instance()->OpenUI<Popup_WorldRanking>();
    screen.Set(std::move(entries));
    return *screen.rows->view;
}

ScrollView& OpenRoad() { return *KXUIManager::Instance()->OpenUI<LeagueInfoMain>()->m_leagueScroll; }

// Times the opening together with the step that follows it. Clearing the screens and the step
// after that are left out, so each iteration opens its list anew without paying for the last one.
void OpenLeagueList(benchmark::State& state, ScrollView& (*open)()) {
    const LeagueGame game;
    for (auto _ : state) {
        open();
        TheLoop().Step();
        state.PauseTiming();
        KXUIManager::Instance()->AllClearUI(false);
        TheLoop().Step();
        state.ResumeTiming();
    }
}
BENCHMARK_CAPTURE(OpenLeagueList, ranking, OpenRanking)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(OpenLeagueList, road, OpenRoad)->Unit(benchmark::kMillisecond);

void ScrollLeagueList(benchmark::State& state, ScrollView& (*open)(), Vec2 wayPerFrame) {
    const LeagueGame game;
    ScrollView& view = open();
    std::string why;
    // Declared after the game, so the window closes while the runtime still exists.
    const auto window = Window::Open({"Leagues", 1280, 720, true, false}, why);
    if (!window) return state.SkipWithError(why.c_str());
    TheDisplay().keepSmooth = false;  // as in the player's window
    // Draws before the timing starts, which keeps the cost of the first picture out of the
    // scrolling frames.
    RenderStill();
    for (auto _ : state) {
        view.MoveRelative(wayPerFrame);
        TheLoop().Step();
    }
}
// The fixed count sets the way as well: 200 frames of 20 make 4000 units, the same stretch in each
// run.
BENCHMARK_CAPTURE(ScrollLeagueList, ranking, OpenRanking, Vec2{0, 20})->Iterations(200)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(ScrollLeagueList, road, OpenRoad, Vec2{-20, 0})->Iterations(200)->Unit(benchmark::kMillisecond);

}  // namespace
