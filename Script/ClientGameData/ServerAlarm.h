#pragma once
#include "Script/Game.h"

// Calls back once when the server's clock reaches a time: in a later frame, never inside Set, and also when that time
// has already passed. Setting it again replaces the earlier time.
class ServerAlarm {
public:
    ServerAlarm() = default;
    ServerAlarm(const ServerAlarm&) = delete;
    ~ServerAlarm() { Cancel(); }

    void Set(DateTime time, Callback<> callback);
    void Cancel() { m_wait.Stop(); }

private:
    RoutineHandle m_wait;
};
