#pragma once
// The order and the calendar by which banners show and open their popups.
#include "Script/UI/Banners/Banner.h"

namespace BannerRules {

// Banners of a lower rank open first, and within a rank those that end first.
int RankOnEntry(Banner::BannerType kind);
int RankOnFocus(Banner::BannerType kind);

int DayNumber(DateTime time);  // days since 1970; unlike the day of the year it goes on over New Year

// The pass is advertised every second day. A day that lies ahead was stored under a wrong clock and doesn't count.
bool IsPassPopupDue(int lastShownDay, DateTime now);

// The invitation to link the account shows for ten minutes a day, on the day it was first offered and the seven after.
// Gives the end of the window that runs or opens now; none when it stays hidden.
std::optional<DateTime> SocialWindowEnd(DateTime firstOffered, DateTime lastWindowEnd, DateTime now);

}  // namespace BannerRules
