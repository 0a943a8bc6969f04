#include "engine/base/DateTime.h"

#include <algorithm>
#include <chrono>

namespace engine {

namespace {

constexpr int64_t TicksPerDay = TimeSpan::PerSecond * 86400;
const char* const Months[] = {"January", "February", "March",     "April",   "May",      "June",
                              "July",    "August",   "September", "October", "November", "December"};
const char* const Weekdays[] = {"Sunday", "Monday", "Tuesday", "Wednesday", "Thursday", "Friday", "Saturday"};

bool IsLeap(int year) { return year % 4 == 0 && (year % 100 != 0 || year % 400 == 0); }
int DaysIn(int year, int month) {
    static constexpr int days[] = {31, 28, 31, 30, 31, 30, 31, 31, 30, 31, 30, 31};
    return month == 2 && IsLeap(year) ? 29 : days[month - 1];
}

// Days since the first of January of year 1, counting years from March.
int64_t DayNumber(int year, int month, int day) {
    int64_t y = month <= 2 ? year - 1 : year;
    int64_t inYear = (153 * (month + (month > 2 ? -3 : 9)) + 2) / 5 + day - 1;
    return 365 * y + y / 4 - y / 100 + y / 400 + inYear - 306;
}
struct Civil {
    int year, month, day;
};
Civil CivilOf(int64_t ticks) {
    int64_t days = ticks / TicksPerDay + 306;
    int64_t era = days / 146097, inEra = days % 146097;
    int64_t yearInEra = (inEra - inEra / 1460 + inEra / 36524 - inEra / 146096) / 365;
    int64_t inYear = inEra - (365 * yearInEra + yearInEra / 4 - yearInEra / 100);
    int64_t month = (5 * inYear + 2) / 153;
    int day = static_cast<int>(inYear - (153 * month + 2) / 5 + 1);
    int real = static_cast<int>(month < 10 ? month + 3 : month - 9);
    return {static_cast<int>(yearInEra + era * 400 + (real <= 2 ? 1 : 0)), real, day};
}

std::string Padded(int64_t number, size_t width) {
    std::string text = std::to_string(number);
    return text.size() < width ? std::string(width - text.size(), '0') + text : text;
}

struct Reader {
    std::string_view text;
    bool Number(int& value, size_t fewest, size_t most) {
        size_t length = 0;
        value = 0;
        for (; length < text.size() && length < most && text[length] >= '0' && text[length] <= '9'; ++length)
            value = value * 10 + (text[length] - '0');
        text.remove_prefix(length);
        return length >= fewest;
    }
    bool Sign(std::string_view anyOf) {
        if (text.empty() || anyOf.find(text.front()) == std::string_view::npos) return false;
        text.remove_prefix(1);
        return true;
    }
};

}  // namespace

DateTime DateTime::Now() {
    using namespace std::chrono;
    auto since = duration_cast<nanoseconds>(system_clock::now().time_since_epoch()).count() / 100;
    return {FromUnix(0).ticks + since};
}
DateTime DateTime::Of(int year, int month, int day, int hour, int minute, int second) {
    return {DayNumber(year, month, day) * TicksPerDay + (hour * 3600LL + minute * 60 + second) * TimeSpan::PerSecond};
}

std::optional<DateTime> DateTime::Parse(std::string_view text) {
    while (!text.empty() && text.front() == ' ') text.remove_prefix(1);
    while (!text.empty() && text.back() == ' ') text.remove_suffix(1);
    Reader r{text};
    int year = 0, month = 0, day = 0, hour = 0, minute = 0, second = 0;
    if (text.size() > 2 && (text[1] == '/' || text[2] == '/')) {  // month/day/year
        if (!r.Number(month, 1, 2) || !r.Sign("/") || !r.Number(day, 1, 2) || !r.Sign("/") || !r.Number(year, 4, 4))
            return std::nullopt;
    } else if (!r.Number(year, 4, 4) || !r.Sign("-/.") || !r.Number(month, 1, 2) || !r.Sign("-/.") ||
               !r.Number(day, 1, 2)) {
        return std::nullopt;
    }
    if (year < 1 || month < 1 || month > 12 || day < 1 || day > DaysIn(year, month)) return std::nullopt;
    int64_t part = 0, away = 0;
    if (r.Sign("T ")) {
        if (!r.Number(hour, 1, 2) || !r.Sign(":") || !r.Number(minute, 2, 2)) return std::nullopt;
        if (r.Sign(":") && !r.Number(second, 2, 2)) return std::nullopt;
        if (r.Sign(".")) {
            int64_t worth = TimeSpan::PerSecond;
            int digit = 0;
            if (!r.Number(digit, 1, 1)) return std::nullopt;
            do {
                worth /= 10;
                part += digit * worth;
            } while (r.Number(digit, 1, 1));
        }
        if (hour > 23 || minute > 59 || second > 59) return std::nullopt;
        if (!r.text.empty() && (r.text[0] == '+' || r.text[0] == '-')) {
            int sign = r.text[0] == '-' ? -1 : 1, hours = 0, minutes = 0;
            r.text.remove_prefix(1);
            if (!r.Number(hours, 2, 2)) return std::nullopt;
            r.Sign(":");
            if (!r.text.empty() && !r.Number(minutes, 2, 2)) return std::nullopt;
            away = sign * (hours * 60 + minutes);
        } else {
            r.Sign("Zz");
        }
    }
    if (!r.text.empty()) return std::nullopt;
    return DateTime{Of(year, month, day, hour, minute, second).ticks + part - away * 60 * TimeSpan::PerSecond};
}

int DateTime::Year() const { return CivilOf(ticks).year; }
int DateTime::Month() const { return CivilOf(ticks).month; }
int DateTime::Day() const { return CivilOf(ticks).day; }
int DateTime::Hour() const { return TimeSpan{ticks}.Hours(); }
int DateTime::Minute() const { return TimeSpan{ticks}.Minutes(); }
int DateTime::Second() const { return TimeSpan{ticks}.Seconds(); }
int DateTime::DayOfWeek() const { return static_cast<int>((ticks / TicksPerDay + 1) % 7); }
int DateTime::DayOfYear() const { return static_cast<int>(ticks / TicksPerDay - DayNumber(Year(), 1, 1) + 1); }

DateTime DateTime::AddMonths(int months) const {
    Civil c = CivilOf(ticks);
    int count = c.year * 12 + c.month - 1 + months;
    int year = count / 12, month = count % 12 + 1;
    return {Of(year, month, std::min(c.day, DaysIn(year, month))).ticks + ticks % TicksPerDay};
}

std::string DateTime::ToIso() const {
    Civil c = CivilOf(ticks);
    std::string text = Padded(c.year, 4) + "-" + Padded(c.month, 2) + "-" + Padded(c.day, 2) + "T" + Padded(Hour(), 2) +
                       ":" + Padded(Minute(), 2) + ":" + Padded(Second(), 2);
    if (int64_t part = ticks % TimeSpan::PerSecond) {
        text += "." + Padded(part, 7);
        text.erase(text.find_last_not_of('0') + 1);
    }
    return text + "Z";
}

std::string DateText(DateTime time, std::string_view format) {
    if (format.empty()) format = "MM/dd/yyyy HH:mm:ss";
    Civil c = CivilOf(time.ticks);
    int hour12 = (time.Hour() + 11) % 12 + 1;
    std::string out;
    for (size_t i = 0; i < format.size();) {
        char kind = format[i];
        size_t run = 1;
        while (i + run < format.size() && format[i + run] == kind) ++run;
        std::string month = Months[c.month - 1], weekday = Weekdays[time.DayOfWeek()];
        switch (kind) {
        case 'y': out += run <= 2 ? Padded(c.year % 100, run) : Padded(c.year, run); break;
        case 'M': out += run >= 4 ? month : run == 3 ? month.substr(0, 3) : Padded(c.month, run); break;
        case 'd': out += run >= 4 ? weekday : run == 3 ? weekday.substr(0, 3) : Padded(c.day, run); break;
        case 'H': out += Padded(time.Hour(), run); break;
        case 'h': out += Padded(hour12, run); break;
        case 'm': out += Padded(time.Minute(), run); break;
        case 's': out += Padded(time.Second(), run); break;
        case 'f': out += Padded(time.ticks % TimeSpan::PerSecond, 7).substr(0, run); break;
        case 't': out += std::string(time.Hour() < 12 ? "AM" : "PM").substr(0, run); break;
        case '\\':
            if (i + 1 < format.size()) out += format[i + 1];
            run = 2;
            break;
        case '\'': {
            size_t end = std::min(format.find('\'', i + 1), format.size());
            out += format.substr(i + 1, end - i - 1);
            run = end + 1 - i;
            break;
        }
        default: out += format.substr(i, run);
        }
        i += run;
    }
    return out;
}

}  // namespace engine
