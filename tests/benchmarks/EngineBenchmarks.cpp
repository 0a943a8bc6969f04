// What the engine itself costs: a frame of idle components, a raised event, a routine that waits for one frame.
#include <benchmark/benchmark.h>

#include "engine/Engine.h"
#include "engine/scene/Loop.h"

using namespace engine;

namespace {

struct Idle : Component {
    void OnFrame() override {}
};
struct Listener : Component {
    void OnNotice(int by) { sum += by; }
    int sum = 0;
};
Routine<> OneFrame() { co_await NextFrame(); }

void FrameOf2000Components(benchmark::State& state) {
    Runtime runtime(nullptr, 1);
    Runtime::Use use(runtime);
    for (int i = 0; i < 2000; ++i) Create("idle")->Add<Idle>();
    Loop& loop = TheLoop();
    loop.Step();
    for (auto _ : state) loop.Step();
    loop.Quit();
}
void EventWith10Handlers(benchmark::State& state) {
    Runtime runtime(nullptr, 1);
    Runtime::Use use(runtime);
    Event<int> event;
    for (int i = 0; i < 10; ++i) event.Add(Call<&Listener::OnNotice>(Create("listener")->Add<Listener>()));
    for (auto _ : state) event.Raise(1);
    TheLoop().Quit();
}
void RoutineThatWaitsOneFrame(benchmark::State& state) {
    Runtime runtime(nullptr, 1);
    Runtime::Use use(runtime);
    Loop& loop = TheLoop();
    constexpr int Together = 1000;
    while (state.KeepRunningBatch(Together)) {
        for (int i = 0; i < Together; ++i) Run(OneFrame());
        loop.Step();
    }
    loop.Quit();
}

}  // namespace

BENCHMARK(FrameOf2000Components)->Unit(benchmark::kMicrosecond);
BENCHMARK(EventWith10Handlers);
BENCHMARK(RoutineThatWaitsOneFrame);
