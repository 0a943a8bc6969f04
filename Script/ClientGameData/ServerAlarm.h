#pragma once
#include "Script/Game.h"

// Calls back once when the server's clock reaches a time: in a later frame, never inside Set, and also when that time
// has already passed.
class ServerAlarm {
public:
    ServerAlarm() = default;
    ServerAlarm(const ServerAlarm&) = delete;
    ~ServerAlarm() { Cancel(); }

    void Set(DateTime time, Callback<> callback);           // replaces what was set before
    void SetIfEarlier(DateTime time, Callback<> callback);  // for the earliest of several times
    void Cancel();

private:
    Routine<> Ring(Callback<> callback);

    std::optional<DateTime> m_time;  // none: not set, or it has rung
    RoutineHandle m_wait;
};
