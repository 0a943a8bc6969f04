#pragma once
// The order of one frame: posted work and input; ticks that are due; touches; frame callbacks; routines; clips; late
// callbacks; drawing; waits for the end of the frame; the memory of what was destroyed.
#include "engine/base/Runtime.h"

namespace engine {

class Loop {
public:
    explicit Loop(Runtime& runtime) : m_runtime(runtime) {}

    void Step(double seconds);                // one frame; a headless run passes the tick's length
    void Step() { Step(Clock::TickLength); }  // exactly one tick
    void Steps(int count) {
        while (count-- > 0) Step();
    }
    void Pause(bool paused);  // in the background there are no steps
    void Focus(bool focused);
    void Quit();  // OnQuit, then all objects are destroyed

    // What takes its place in a step; devices and toolkits add themselves.
    Event<> input, touches, draw;
    Event<float> clips;  // with the frame's scaled time

private:
    void Tick();
    void Raise(const Event<>& stage, Random& dice);

    static constexpr int MostTicks = 10;  // a frame; time beyond that is dropped
    Runtime& m_runtime;
    double m_owed = 0;  // time that no tick has used yet
};

Loop& TheLoop();

}  // namespace engine
