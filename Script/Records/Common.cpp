#include "Script/Records/Common.h"

#include <algorithm>

namespace PacketData {

namespace {

constexpr std::string_view Alphabet = "0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZ";
constexpr int32_t Base = static_cast<int32_t>(Alphabet.size());
constexpr int ShortestTag = 7;
constexpr int64_t TicksPerMillisecond = TimeSpan::PerSecond / 1000;
const DateTime Epoch = DateTime::FromUnix(0);

int32_t ValueOfLetter(char letter) {
    size_t at = Alphabet.find(letter);
    return at == std::string_view::npos ? -1 : static_cast<int32_t>(at);
}

// A tag stands for the number of an account or a club. Its first letter is the seed of a generator, which deals out the
// other places: first for the number of digits, then for the digits in base 36, and at the remaining places it puts
// letters of its own.
class Places {
public:
    Places(int32_t seed, size_t length) : m_dice(seed) {
        for (size_t i = 1; i < length; ++i) m_free.push_back(i);
    }
    bool Empty() const { return m_free.empty(); }
    size_t Left() const { return m_free.size(); }
    size_t Take() {
        auto at = m_free.begin() + m_dice.Next(0, static_cast<int32_t>(m_free.size()));
        size_t place = *at;
        m_free.erase(at);
        return place;
    }
    char Filler() { return Alphabet[static_cast<size_t>(m_dice.Next(0, Base))]; }

private:
    SubtractiveRandom m_dice;
    std::vector<size_t> m_free;
};

}  // namespace

std::string pd_Common::GetTag(int64_t uid) {
    if (uid < 0) return {};
    std::string digits;
    for (int64_t left = uid; left > 0; left /= Base)
        digits.insert(digits.begin(), Alphabet[static_cast<size_t>(left % Base)]);

    int32_t seed = std::abs(static_cast<int32_t>(static_cast<uint32_t>(uid)) % Base);
    std::string tag(std::max<size_t>(digits.size() + 2, ShortestTag), '*');
    tag[0] = Alphabet[static_cast<size_t>(seed)];
    Places places(seed, tag.size());
    tag[places.Take()] = Alphabet[digits.size()];
    for (size_t i = 0; !places.Empty(); ++i) {
        size_t place = places.Take();
        tag[place] = i < digits.size() ? digits[i] : places.Filler();
    }
    return tag;
}

int64_t pd_Common::GetUID(std::string_view tag) {
    int32_t seed = tag.size() < 2 ? -1 : ValueOfLetter(tag[0]);
    if (seed < 0) return -1;
    Places places(seed, tag.size());
    int32_t count = ValueOfLetter(tag[places.Take()]);
    constexpr int32_t MostDigits = 13;  // of a 64-bit number
    if (count < 0 || count > MostDigits || places.Left() < static_cast<size_t>(count)) return -1;

    uint64_t uid = 0;
    for (int32_t i = 0; !places.Empty(); ++i) {
        char letter = tag[places.Take()];
        if (i >= count) {
            if (letter != places.Filler()) return -1;
            continue;
        }
        int32_t digit = ValueOfLetter(letter);
        if (digit < 0 || uid > (INT64_MAX - static_cast<uint64_t>(digit)) / Base) return -1;
        uid = uid * Base + static_cast<uint64_t>(digit);
    }
    return static_cast<int64_t>(uid);
}

std::optional<int64_t> pd_Common::GetTypedUID(std::string_view typed) {
    typed = Trim(typed);
    if (!typed.starts_with('#')) return {};
    return GetUID(Upper(Trim(typed.substr(1))));
}

Guid pd_Common::CreatePvPGuid(int64_t roomIdx) { return CreatePvPGuid(std::to_string(roomIdx)); }

Guid pd_Common::CreatePvPGuid(std::string_view roomIdx) {
    Guid guid;
    std::copy_n(roomIdx.begin(), std::min(roomIdx.size(), guid.bytes.size()), guid.bytes.begin());
    return guid;
}

int64_t pd_Common::UnixTimeNow() { return GetTime(DateTime::Now()); }
int64_t pd_Common::GetTime(DateTime time) { return (time - Epoch).ticks / TicksPerMillisecond; }
DateTime pd_Common::GetDateTime(int64_t milliseconds, bool local) {
    return Epoch + TimeSpan{milliseconds * TicksPerMillisecond} + TimeSpan::Hours(local ? 9 : 0);
}

int32_t pd_Common::GetWeekNumber(int32_t year, int32_t month, int32_t day, int32_t dayOfWeek) {
    int32_t yearBegins = (DateTime::Of(year, 1, 1).DayOfWeek() - dayOfWeek + 7) % 7;  // days into its week
    return (DateTime::Of(year, month, day).DayOfYear() - 1 + yearBegins) / 7 + 1;
}

bool pd_Common::IsWeeklyReset(DateTime resetTime, DateTime today) {
    if (resetTime.Year() != today.Year()) return resetTime.Year() < today.Year();
    auto week = [](DateTime t) { return GetWeekNumber(t.Year(), t.Month(), t.Day(), Monday); };
    return week(resetTime) < week(today);
}

DateTime pd_Common::GetNextWeekday(DateTime start, int32_t dayOfWeek) {
    return start + TimeSpan::Days((dayOfWeek - start.DayOfWeek() + 7) % 7);
}

int32_t pd_Common::ResetEloPoint(int32_t target, int32_t maxElo, bool isWorldClass) {
    if (isWorldClass) return maxElo;
    return target <= maxElo ? target : maxElo + (target - maxElo) / 2;
}

int32_t pd_Common::ResetReward(int32_t league, int32_t target, int32_t maxElo) {
    return league * 1000 + (target > maxElo ? (target - maxElo) / 2 * 10 : 0);
}

std::optional<std::pair<int32_t, int32_t>> pd_Common::Range(int32_t target, int32_t frontRange, int32_t rearRange,
                                                            int32_t max, int32_t min) {
    if (max < min) return std::nullopt;
    int32_t low = target - frontRange, high = target + rearRange;
    if (low < min) {
        low = min;
        high = min + frontRange + rearRange;
    }
    if (high > max) {
        low -= high - max;
        high = max;
    }
    return std::pair(std::clamp(low, min, max), std::clamp(high, min, max));
}

bool pd_Common::GetClubAuthority_Promote(eClubRole myRole, eClubRole targetRole) {
    return targetRole < myRole && myRole >= eClubRole::Co_leader && targetRole != eClubRole::Co_leader;
}
bool pd_Common::GetClubAuthority_Demote(eClubRole myRole, eClubRole targetRole) {
    return targetRole < myRole && myRole >= eClubRole::Co_leader && targetRole != eClubRole::Member;
}
bool pd_Common::GetClubAuthority_Kick(eClubRole myRole, eClubRole targetRole) {
    return targetRole < myRole && myRole >= eClubRole::Elder;
}

int32_t pd_Common::GetPriceResetCardRequest(double remainMinute) { return static_cast<int32_t>(remainMinute) / 10 + 1; }

}  // namespace PacketData
