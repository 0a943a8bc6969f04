#pragma once
// The server's clock, by which offers, seasons and events begin and end.
#include "Script/Game.h"

// Until it is set, it shows this device's time. From then on it counts on the transport's steady clock, plus the time
// that the machine has slept, so changing the system time does not move it.
class ServerClock {
public:
    static ServerClock& Instance() { return Runtime::Current().Service<ServerClock>(); }

    DateTime Now() const;
    void Set(DateTime now);  // runs on from there
    // Stands still at that time, whatever is set, until it is given none. For tests and pictures.
    void Fix(std::optional<DateTime> time) { m_fixed = time; }

private:
    std::optional<DateTime> m_fixed;
    std::optional<DateTime> ReceivedServerTime;
    double ReceivedServerTimeRS = 0;  // when that was set, in those seconds, sleep included
};

inline DateTime ServerTime() { return ServerClock::Instance().Now(); }
