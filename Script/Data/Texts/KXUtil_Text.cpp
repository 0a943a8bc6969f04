#include "Script/Data/Texts/KXUtil_Text.h"

#include "Script/Data/Texts/Extensions.h"
#include "Script/Framework/Ids/eString.h"

// ---- numbers

std::string KXUtil::GetThousandCommaText(int64_t data) { return data < 1 ? "0" : Format("{0:n0}", data); }

std::string KXUtil::GetIntToPercent(int value, int rate, int degree) {
    auto Quotient = [](int a, int b) { return b == 0 ? 0 : a / b; };
    const int remainder = rate == 0 ? value : value % rate, step = Quotient(rate, degree * 10);
    return Format("{0}.{1}", Quotient(value, rate), Quotient(remainder, step));
}

std::string KXUtil::ToRoman(int number) {
    static constexpr std::pair<int, const char*> Symbols[] = {
        {1000, "M"}, {900, "CM"}, {500, "D"}, {400, "CD"}, {100, "C"}, {90, "XC"}, {50, "L"},
        {40, "XL"},  {10, "X"},   {9, "IX"},  {5, "V"},    {4, "IV"},  {1, "I"}};
    std::string roman;
    if (number < 1 || number > 3999) return roman;
    for (auto [value, symbol] : Symbols)
        for (; number >= value; number -= value) roman += symbol;
    return roman;
}

namespace {
const char* SuffixOf(int lastDigit) {
    return lastDigit == 1 ? "st" : lastDigit == 2 ? "nd" : lastDigit == 3 ? "rd" : "th";
}
}  // namespace
std::string KXUtil::ToOrdinal(int value) {
    const bool isTeen = value % 100 >= 11 && value % 100 <= 13;
    return std::to_string(value) + (isTeen ? "th" : SuffixOf(value % 10));
}
std::string KXUtil::GetOrdinalSuffix(int input) {
    const int last = std::abs(input % 100);
    return last / 10 == 1 ? "th" : SuffixOf(last % 10);
}

// ---- time left

namespace {
constexpr int64_t Second = TimeSpan::PerSecond, Minute = 60 * Second, Hour = 60 * Minute, Day = 24 * Hour;
int Whole(TimeSpan span, int64_t unit) { return static_cast<int>(span.ticks / unit); }
}  // namespace

std::string KXUtil::GetTimeSpanOne(TimeSpan span) {
    static constexpr std::pair<int64_t, eString> Units[] = {{Day, eString::Common_CoolTime_Day},
                                                            {Hour, eString::Common_CoolTime_Hour},
                                                            {Minute, eString::Common_CoolTime_Minute}};
    for (auto [unit, text] : Units)
        if (span.ticks > unit) return Extensions::Format(text, Whole(span, unit));
    return Extensions::Format(eString::Common_CoolTime_Second, Whole(span, Second));
}
std::string KXUtil::GetTimeSpanTwoByLocal(TimeSpan span) {
    if (span.ticks < 1) return Extensions::Format(eString::Common_CoolTime_MinSecond, 0, 0);
    if (span.ticks > Hour)
        return Extensions::Format(eString::Common_CoolTime_HourMin, Whole(span, Hour), span.Minutes());
    return Extensions::Format(eString::Common_CoolTime_MinSecond, Whole(span, Minute), span.Seconds());
}
std::string KXUtil::GetTimeSpanTwo(TimeSpan span) {
    if (span.ticks < 1) return "0m, 0s";
    if (span.ticks > Day) return Format("{0:00}d {1:00}h", span.Days(), span.Hours());
    if (span.ticks > Hour) return Format("{0:00}h {1:00}m", Whole(span, Hour), span.Minutes());
    return Format("{0:00}m {1:00}s", Whole(span, Minute), span.Seconds());
}
std::string KXUtil::GetTimeSpanThree(TimeSpan span) {
    if (span.ticks < 1) return "0s";
    if (span.ticks > Day) return Format("{0:00}d {1:00}h {2:00}m", span.Days(), span.Hours(), span.Minutes());
    if (span.ticks > Hour) return Format("{0:00}h {1:00}m {2:00}s", Whole(span, Hour), span.Minutes(), span.Seconds());
    if (span.ticks > Minute) return Format("{0:00}m {1:00}s", Whole(span, Minute), span.Seconds());
    return Format("{0:00}s", Whole(span, Second));
}

// ---- dates

DateTime KXUtil::ConvertToUtcTime(int64_t timestamp) {
    constexpr int64_t Earliest = -62135596800000, Latest = 253402300799999;  // years 1 to 9999
    if (timestamp < Earliest || timestamp > Latest) return DateTime::Now();
    return DateTime::FromUnix(0) + TimeSpan{timestamp * (TimeSpan::PerSecond / 1000)};
}
DateTime KXUtil::ConvertToUtcTime(std::string_view timestamp) {
    const auto time = ReadInt(timestamp);
    return time ? ConvertToUtcTime(*time) : DateTime::Now();
}
std::string KXUtil::GetSeasonIdn(DateTime dateTime) { return Format("{0}{1:D2}", dateTime.Year(), dateTime.Month()); }
DateTime KXUtil::GetDateBySeasonIdn(std::string_view seasonIdn) {
    if (seasonIdn.size() == 6 &&
        std::all_of(seasonIdn.begin(), seasonIdn.end(), [](char c) { return c >= '0' && c <= '9'; })) {
        const int year = static_cast<int>(*ReadInt(seasonIdn.substr(0, 4))),
                  month = static_cast<int>(*ReadInt(seasonIdn.substr(4)));
        if (year >= 1 && month >= 1 && month <= 12) return DateTime::Of(year, month, 1);
    }
    return DateTime::Now();
}
int KXUtil::GetOffsetSeasonIdn(int seasondIdn, int offsetMonth) {
    const DateTime time = GetDateBySeasonIdn(std::to_string(seasondIdn)).AddMonths(offsetMonth);
    return time.Year() * 100 + time.Month();
}
