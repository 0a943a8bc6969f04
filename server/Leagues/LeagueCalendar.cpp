#include "server/Leagues/LeagueCalendar.h"

namespace Server {

LeagueCalendar LeagueCalendar::At(DateTime time) {
    using enum eClubLeagueState;
    const DateTime firstMonday = DateTime::Of(2024, 1, 1);
    const int64_t weeksPassed = std::max(time - firstMonday, TimeSpan()).ticks / Week.ticks;
    const DateTime start = firstMonday + TimeSpan{weeksPassed * Week.ticks};
    for (const auto& [state, end] :
         {std::pair(Reserve, EntryCloses), {WaitPlayable, PlayOpens}, {Playable, PlayCloses}})
        if (time < start + end) return {weeksPassed + 1, start, state, start + end};
    return {weeksPassed + 1, start, EndAdjustment, start + Week};
}

}  // namespace Server
