#pragma once
// The clocks of one running game.
#include <cstdint>

namespace engine {

struct Clock {
    static constexpr float TickLength = 1.0f / 30.0f;  // seconds; the one place where the tick's length stands

    int64_t Tick() const { return m_tick; }
    int64_t Frame() const { return m_frame; }
    double Now() const { return m_inTick ? m_tickTime : m_frameTime; }  // scaled; in a tick: that tick's time
    double FrameNow() const { return m_frameTime; }  // also in a tick; for delays that only show something
    float Delta() const { return m_inTick ? TickLength : m_delta; }
    float UnscaledDelta() const { return m_unscaledDelta; }
    float SmoothDelta() const { return m_smoothDelta; }  // the unscaled one, evened out over some ten frames
    float TickPart() const { return m_tickPart; }        // 0 to 1: where this frame's touches lie between two ticks
    bool InTick() const { return m_inTick; }
    static double Real();   // monotonic seconds, any thread; stands still while the machine sleeps
    static double Slept();  // whole seconds that the machine has slept since it was started

    float scale = 1;  // for developer tools only

private:
    friend class Loop;
    int64_t m_tick = 0, m_frame = 0;
    double m_tickTime = 0, m_frameTime = 0;
    float m_delta = 0, m_unscaledDelta = 0, m_smoothDelta = TickLength, m_tickPart = 0;
    bool m_inTick = false;
};

Clock& Time();  // of the game that this thread steps

}  // namespace engine
