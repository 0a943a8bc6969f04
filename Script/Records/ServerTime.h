#pragma once
// The server's clock, by which offers, seasons and events begin and end. Until a server has told its time, this
// device's.
#include "Script/Game.h"

struct ServerClock {
    TimeSpan ahead;  // of this device's clock
};
inline DateTime ServerTime() { return DateTime::Now() + Runtime::Current().Service<ServerClock>().ahead; }
