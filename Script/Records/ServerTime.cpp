#include "Script/Records/ServerTime.h"

#include "engine/base/Clock.h"
#include "engine/net/Transport.h"

namespace {
// The transport's clock stands still while the machine sleeps; the server's calendar goes on.
double SecondsWithSleep() { return TheTransport().Now() + Clock::Slept(); }
}  // namespace

DateTime ServerClock::Now() const {
    if (m_fixed) return *m_fixed;
    if (!ReceivedServerTime) return DateTime::Now();
    return *ReceivedServerTime + TimeSpan::Seconds(SecondsWithSleep() - ReceivedServerTimeRS);
}

void ServerClock::Set(DateTime now) {
    ReceivedServerTime = now;
    ReceivedServerTimeRS = SecondsWithSleep();
}
