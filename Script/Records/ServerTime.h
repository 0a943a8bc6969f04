#pragma once
// The server's clock, by which offers, seasons and events begin and end. Until a server has told its time, this
// device's.
#include "Script/Game.h"

struct ServerClock {
    TimeSpan ahead;                   // of this device's clock
    std::optional<DateTime> stopped;  // for pictures and tests: the time at which the clock stands still
};
inline DateTime ServerTime() {
    const ServerClock& clock = Runtime::Current().Service<ServerClock>();
    return clock.stopped ? *clock.stopped : DateTime::Now() + clock.ahead;
}
