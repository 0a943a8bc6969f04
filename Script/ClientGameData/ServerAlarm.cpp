#include "Script/ClientGameData/ServerAlarm.h"

#include "Script/Records/ServerTime.h"

namespace {

struct UntilServerTime : Wait {
    explicit UntilServerTime(DateTime time) : Wait(WaitPass::Frame, Later), m_time(time) {}
    bool Due() override { return ServerTime() >= m_time; }
    DateTime m_time;
};

Routine<> Ring(DateTime time, Callback<> callback) {
    co_await UntilServerTime(time);
    callback();
}

}  // namespace

void ServerAlarm::Set(DateTime time, Callback<> callback) {
    Cancel();
    m_wait = Run(Ring(time, std::move(callback)));
}
