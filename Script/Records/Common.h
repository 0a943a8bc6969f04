#pragma once

// Rules that the game and its servers must follow alike: display tags, weeks, season resets, club rights.

#include <utility>

#include "Script/Game.h"
#include "Script/Records/Enums.h"
#include "engine/base/Hash.h"

namespace PacketData {

struct pd_Common {
    // The tag under which a user or club is shown and searched; -1 for a text that is no tag.
    static std::string GetTag(int64_t uid);
    static int64_t GetUID(std::string_view tag);
    // Of "#" and a tag as people type them, also in small letters and with blanks. None for any other text.
    static std::optional<int64_t> GetTypedUID(std::string_view typed);

    static Guid CreatePvPGuid(int64_t roomIdx);
    static Guid CreatePvPGuid(std::string_view roomIdx);

    // Milliseconds since 1970.
    static int64_t UnixTimeNow();
    static int64_t GetTime(DateTime time);
    // `local`: by the clock of the servers' home, 9 hours ahead.
    static DateTime GetDateTime(int64_t milliseconds, bool local);

    static constexpr int32_t Monday = 1, Saturday = 6;  // Sunday is 0
    static DateTime GetNextWeekday(DateTime start, int32_t dayOfWeek);

    // What an account starts a new season with, after `target` trophies in the old one: the new trophies, and gold.
    static int32_t ResetEloPoint(int32_t target, int32_t maxElo, bool isWorldClass);
    static int32_t ResetReward(int32_t league, int32_t target, int32_t maxElo);

    static bool GetClubAuthority_Promote(eClubRole myRole, eClubRole targetRole);
    static bool GetClubAuthority_Demote(eClubRole myRole, eClubRole targetRole);
    static bool GetClubAuthority_Kick(eClubRole myRole, eClubRole targetRole);

    static int32_t GetPriceResetCardRequest(double remainMinute);

    // Not called by the game itself.
    static bool IsWeeklyReset(DateTime resetTime, DateTime today);
    // Week 1 holds 1 January; weeks begin on the given day.
    static int32_t GetWeekNumber(int32_t year, int32_t month, int32_t day, int32_t dayOfWeek);
    // The lowest and highest place shown around a place. An empty range gives none.
    static std::optional<std::pair<int32_t, int32_t>> Range(int32_t target, int32_t frontRange, int32_t rearRange,
                                                            int32_t max, int32_t min);
};

}  // namespace PacketData
