#pragma once
// Dates in UTC and spans of time, both in steps of 100 ns.
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

struct TimeSpan {
    int64_t ticks = 0;
    static constexpr int64_t PerSecond = 10'000'000;
    static constexpr TimeSpan Seconds(double s) { return {static_cast<int64_t>(s * PerSecond)}; }
    static constexpr TimeSpan Minutes(double m) { return Seconds(m * 60); }
    static constexpr TimeSpan Hours(double h) { return Seconds(h * 3600); }
    static constexpr TimeSpan Days(double d) { return Seconds(d * 86400); }
    constexpr double TotalSeconds() const { return static_cast<double>(ticks) / PerSecond; }
    constexpr double TotalMinutes() const { return TotalSeconds() / 60; }
    constexpr double TotalHours() const { return TotalSeconds() / 3600; }
    constexpr double TotalDays() const { return TotalSeconds() / 86400; }
    constexpr int Days() const { return static_cast<int>(ticks / (PerSecond * 86400)); }
    constexpr int Hours() const { return static_cast<int>(ticks / (PerSecond * 3600) % 24); }
    constexpr int Minutes() const { return static_cast<int>(ticks / (PerSecond * 60) % 60); }
    constexpr int Seconds() const { return static_cast<int>(ticks / PerSecond % 60); }
    auto operator<=>(const TimeSpan&) const = default;
    constexpr TimeSpan operator+(TimeSpan o) const { return {ticks + o.ticks}; }
    constexpr TimeSpan operator-(TimeSpan o) const { return {ticks - o.ticks}; }
};

struct DateTime {
    int64_t ticks = 0;  // since the first moment of year 1, UTC
    static DateTime Now();
    static DateTime Of(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);
    static std::optional<DateTime> Parse(std::string_view text);  // year-month-day, optional time, optional Z
    static constexpr int64_t UnixBegins = 621355968000000000;     // the first moment of 1970
    static constexpr DateTime FromUnix(int64_t seconds) { return {UnixBegins + seconds * TimeSpan::PerSecond}; }
    int64_t ToUnix() const { return (ticks - UnixBegins) / TimeSpan::PerSecond; }
    int Year() const, Month() const, Day() const, Hour() const, Minute() const, Second() const;
    int DayOfWeek() const;  // Sunday is 0
    int DayOfYear() const;
    DateTime Date() const { return {ticks - ticks % (TimeSpan::PerSecond * 86400)}; }
    DateTime AddMonths(int months) const;
    std::string ToIso() const;  // 2026-01-31T12:00:00Z, with a fraction when there is one
    auto operator<=>(const DateTime&) const = default;
    DateTime operator+(TimeSpan s) const { return {ticks + s.ticks}; }
    DateTime operator-(TimeSpan s) const { return {ticks - s.ticks}; }
    TimeSpan operator-(DateTime o) const { return {ticks - o.ticks}; }
};

// yyyy yy MMMM MMM MM M dddd ddd dd d HH H hh h mm m ss s fff tt, English names; everything else as written, also after
// a backslash or in single quotes. No format: month/day/year hours:minutes:seconds.
std::string DateText(DateTime time, std::string_view format = {});

}  // namespace engine
