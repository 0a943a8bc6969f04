#include "Script/Records/ServerTime.h"

#include "engine/net/Transport.h"

DateTime ServerClock::Now() const {
    if (m_fixed) return *m_fixed;
    if (!ReceivedServerTime) return DateTime::Now();
    return *ReceivedServerTime + TimeSpan::Seconds(TheTransport().Now() - ReceivedServerTimeRS);
}

void ServerClock::Set(DateTime now) {
    ReceivedServerTime = now;
    ReceivedServerTimeRS = TheTransport().Now();
}
