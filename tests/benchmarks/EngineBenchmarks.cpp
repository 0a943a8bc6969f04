// What the engine itself costs: a frame of idle components, a raised event, a routine that waits for one frame, and
// what a tick takes from the heap.
#include <benchmark/benchmark.h>

#include <cstdlib>
#include <new>

#include "engine/Engine.h"
#include "engine/scene/Loop.h"

using namespace engine;

static int64_t s_taken = 0;  // pieces of memory
// Replaces the global operator new of the whole program, so that SteadyTick can tell how many
// allocations its steps make. The count only rises, since freeing does not lower it: it tells of
// calls, not of memory in use.
void* operator new(size_t size) {
    ++s_taken;
    if (void* memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}
// Both forms of delete have to be replaced along with new, because the memory comes from malloc
// and must go back through free.
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, size_t) noexcept { std::free(memory); }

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
    // One step before the timing, so that what components do only in their first frame is not
    // measured.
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
    // Each pass counts as 1000 iterations, so the reported time is that of one routine, with a
    // thousandth of the step's fixed cost in it.
    while (state.KeepRunningBatch(Together)) {
        for (int i = 0; i < Together; ++i) Run(OneFrame());
        loop.Step();
    }
    loop.Quit();
}
struct Worker : Component {
    void OnTick() override {
        Place().SetPosition(Place().Position() + Vec3{0, Time().Delta(), 0});
        notice.Raise(Dice().Below(6));
    }
    Routine<> Watch() {
        while (true) co_await NextTick();
    }
    Event<int> notice;
};
void SteadyTick(benchmark::State& state) {  // of 100 components that move, draw, tell and wait
    Runtime runtime(nullptr, 1);
    Runtime::Use use(runtime);
    auto* listener = Create("listener")->Add<Listener>();
    for (int i = 0; i < 100; ++i) {
        auto* worker = Create("worker")->Add<Worker>();
        worker->notice.Add(Call<&Listener::OnNotice>(listener));
        worker->Start(worker->Watch());
    }
    Loop& loop = TheLoop();
    // The first ten steps run before the count is read, which keeps their allocations out of the
    // result.
    loop.Steps(10);
    const int64_t before = s_taken;
    for (auto _ : state) loop.Step();
    // The counter is divided by the number of iterations: 500 allocations in 250 steps show as 2.
    state.counters["taken"] =
        benchmark::Counter(static_cast<double>(s_taken - before), benchmark::Counter::kAvgIterations);
    loop.Quit();
}

}  // namespace

BENCHMARK(FrameOf2000Components)->Unit(benchmark::kMicrosecond);
BENCHMARK(EventWith10Handlers);
BENCHMARK(RoutineThatWaitsOneFrame);
BENCHMARK(SteadyTick)->Unit(benchmark::kMicrosecond);
