#include "Script/ClientGameData/ServerAlarm.h"

#include "Script/Records/ServerTime.h"

namespace {

struct UntilServerTime : Wait {
    explicit UntilServerTime(DateTime time) : Wait(WaitPass::Frame, Later), m_time(time) {}
    bool Due() override { return ServerTime() >= m_time; }
    DateTime m_time;
};

}  // namespace

void ServerAlarm::Set(DateTime time, Callback<> callback) {
    Cancel();
    m_time = time;
    m_wait = Run(Ring(std::move(callback)));
}

void ServerAlarm::SetIfEarlier(DateTime time, Callback<> callback) {
    if (!m_time || time < *m_time) Set(time, std::move(callback));
}

void ServerAlarm::Cancel() {
    m_time.reset();
    m_wait.Stop();
}

Routine<> ServerAlarm::Ring(Callback<> callback) {
    co_await UntilServerTime(*m_time);
    m_time.reset();
    callback();
}
