#pragma once
// The club league's week. Clients derive all its times from one of them and step the states by themselves, so these
// times can't be changed on the server alone.
#include "server/Basics.h"

namespace Server {

struct LeagueCalendar {
    static constexpr TimeSpan Week = TimeSpan::Days(7);
    // From Monday 00:00.
    static constexpr TimeSpan PlayOpens = TimeSpan::Days(2);
    static constexpr TimeSpan EntryCloses = PlayOpens - TimeSpan::Minutes(30);
    static constexpr TimeSpan PlayCloses = Week - TimeSpan::Minutes(30);

    static LeagueCalendar At(DateTime time);

    int64_t week;  // 1 is that of Monday 2024-01-01
    DateTime weekStart;
    eClubLeagueState state;
    DateTime stateEnd;
};

}  // namespace Server
