#include "Script/UI/Banners/BannerRules.h"

namespace BannerRules {

using enum Banner::BannerType;

int RankOnEntry(Banner::BannerType kind) {
    switch (kind) {
    case BundlePackage:
    case BlackFriday: return -4;
    case SeasonPass: return -3;
    case EventPromotion: return -2;
    case PackageLeague: return -1;
    default: return 0;
    }
}

int RankOnFocus(Banner::BannerType kind) { return kind == EventPromotion ? -2 : kind == PackageLevel ? -1 : 0; }

int DayNumber(DateTime time) { return (time.Date() - DateTime::FromUnix(0)).Days(); }

bool IsPassPopupDue(int lastShownDay, DateTime now) {
    const int daysSince = DayNumber(now) - lastShownDay;
    return daysSince != 0 && daysSince != 1;
}

std::optional<DateTime> SocialWindowEnd(DateTime firstOffered, DateTime lastWindowEnd, DateTime now) {
    constexpr int bannerMinutes = 10, MoreDays = 7;
    if (lastWindowEnd >= now) return lastWindowEnd;
    if (DayNumber(lastWindowEnd) >= DayNumber(now) || DayNumber(now) - DayNumber(firstOffered) > MoreDays)
        return std::nullopt;
    return now + TimeSpan::Minutes(bannerMinutes);
}

}  // namespace BannerRules
