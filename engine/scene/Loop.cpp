/*
 * Runs the frame: Step sets the clock, spends the owed time in ticks of fixed length and then goes
 * through the stages that happen once a frame. Random numbers come from matchDice up to the Frame
 * pass and from showDice after it. What is destroyed is freed at the end of each tick and of each
 * frame.
 */
#include "engine/scene/Loop.h"

#include <algorithm>

#include "engine/scene/Routine.h"
#include "engine/scene/World.h"

namespace engine {

Loop& TheLoop() { return Runtime::Current().Service<Loop>(); }

void Loop::Raise(const Event<>& stage, Random& dice) {
    m_runtime.dice = &dice;
    stage.RaiseEach(LogException);
}

void Loop::Tick() {
    Clock& clock = m_runtime.clock;
    World& world = TheWorld();
    ++clock.m_tick;
    // Computed from the count instead of summed, so rounding errors don't pile up.
    clock.m_tickTime = static_cast<double>(clock.m_tick) * Clock::TickLength;
    clock.m_inTick = true;
    world.RunStarts();
    world.Run(World::Pass::Tick);
    TheRoutines().Resume(WaitPass::Tick);
    clock.m_inTick = false;
    world.FreeDestroyed();
    m_runtime.FreeRetired();
}

void Loop::Step(double seconds) {
    Clock& clock = m_runtime.clock;
    World& world = TheWorld();

    ++clock.m_frame;
    clock.m_unscaledDelta = static_cast<float>(seconds);
    // Goes a tenth of the way to the new length: from 0.02, a frame of 0.03 gives 0.021.
    clock.m_smoothDelta += (clock.m_unscaledDelta - clock.m_smoothDelta) * 0.1f;
    clock.m_delta =
        std::min(clock.m_unscaledDelta * clock.scale, MostTicks * Clock::TickLength);  // both clocks drop the rest
    clock.m_frameTime += clock.m_delta;

    m_runtime.dice = &m_runtime.matchDice;
    m_runtime.RunPosted();
    Raise(input, m_runtime.matchDice);

    m_owed += clock.m_delta;
    // The tolerance lets time that rounding left a hair short of a tick still count as one.
    while (m_owed >= Clock::TickLength - 1e-6) {
        m_owed -= Clock::TickLength;
        Tick();
    }
    // The tolerance can leave a tiny debt below zero, which would make m_tickPart negative.
    if (m_owed < 1e-6) m_owed = 0;
    clock.m_tickPart = static_cast<float>(m_owed / Clock::TickLength);

    Raise(touches, m_runtime.matchDice);
    // Again, for components added since the last tick, or when no tick was due.
    world.RunStarts();
    world.Run(World::Pass::Frame);
    m_runtime.dice = &m_runtime.showDice;
    world.RunCalls();
    TheRoutines().Resume(WaitPass::Frame);
    m_runtime.dice = &m_runtime.showDice;
    clips.RaiseEach(LogException, clock.m_delta);
    world.Run(World::Pass::Late);
    Raise(draw, m_runtime.showDice);
    TheRoutines().Resume(WaitPass::EndOfFrame);
    world.FreeDestroyed();
    m_runtime.FreeRetired();
}

void Loop::Pause(bool paused) {
    TheWorld().Tell([paused](Component& c) { c.OnAppPause(paused); });
}
void Loop::Focus(bool focused) {
    TheWorld().Tell([focused](Component& c) { c.OnFocus(focused); });
}
void Loop::Quit() {
    // Told first, while the objects still stand; their memory goes last, after the routines are
    // stopped.
    TheWorld().Tell([](Component& c) { c.OnQuit(); });
    m_runtime.BeginQuit();
    TheWorld().DestroyAll([](const SceneObject&) { return true; });
    TheRoutines().StopAll();
    TheWorld().FreeDestroyed();
}

}  // namespace engine
