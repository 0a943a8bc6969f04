#include "Script/Data/Texts/KXUtil_Text.h"

#include "Script/Data/Texts/Extensions.h"
#include "Script/Framework/Ids/eString.h"

// ---- numbers

std::string KXUtil::GetThousandCommaText(int64_t data) { return data < 1 ? "0" : Format("{0:n0}", data); }

std::string KXUtil::GetIntToPercent(int _value, int _rate, int _degree) {
    auto Quotient = [](int a, int b) { return b == 0 ? 0 : a / b; };
    const int iRemainder = _rate == 0 ? _value : _value % _rate, iStep = Quotient(_rate, _degree * 10);
    return Format("{0}.{1}", Quotient(_value, _rate), Quotient(iRemainder, iStep));
}

std::string KXUtil::ToRoman(int number) {
    static constexpr std::pair<int, const char*> Symbols[] = {
        {1000, "M"}, {900, "CM"}, {500, "D"}, {400, "CD"}, {100, "C"}, {90, "XC"}, {50, "L"},
        {40, "XL"},  {10, "X"},   {9, "IX"},  {5, "V"},    {4, "IV"},  {1, "I"}};
    std::string strRoman;
    if (number < 1 || number > 3999) return strRoman;
    for (auto [iValue, strSymbol] : Symbols)
        for (; number >= iValue; number -= iValue) strRoman += strSymbol;
    return strRoman;
}

namespace {
const char* SuffixOf(int iLastDigit) {
    return iLastDigit == 1 ? "st" : iLastDigit == 2 ? "nd" : iLastDigit == 3 ? "rd" : "th";
}
}  // namespace
std::string KXUtil::ToOrdinal(int value) {
    const bool bTeen = value % 100 >= 11 && value % 100 <= 13;
    return std::to_string(value) + (bTeen ? "th" : SuffixOf(value % 10));
}
std::string KXUtil::GetOrdinalSuffix(int input) {
    const int iLast = std::abs(input % 100);
    return iLast / 10 == 1 ? "th" : SuffixOf(iLast % 10);
}

// ---- time left

namespace {
constexpr int64_t Second = TimeSpan::PerSecond, Minute = 60 * Second, Hour = 60 * Minute, Day = 24 * Hour;
int Whole(TimeSpan span, int64_t iUnit) { return static_cast<int>(span.ticks / iUnit); }
}  // namespace

std::string KXUtil::GetTimeSpanOne(TimeSpan span) {
    static constexpr std::pair<int64_t, eString> Units[] = {{Day, eString::Common_CoolTime_Day},
                                                            {Hour, eString::Common_CoolTime_Hour},
                                                            {Minute, eString::Common_CoolTime_Minute}};
    for (auto [iUnit, eText] : Units)
        if (span.ticks > iUnit) return Extensions::Format(eText, Whole(span, iUnit));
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
DateTime KXUtil::ConvertToUtcTime(std::string_view str_timestamp) {
    const auto iTime = ReadInt(str_timestamp);
    return iTime ? ConvertToUtcTime(*iTime) : DateTime::Now();
}
std::string KXUtil::GetSeasonIdn(DateTime dateTime) { return Format("{0}{1:D2}", dateTime.Year(), dateTime.Month()); }
DateTime KXUtil::GetDateBySeasonIdn(std::string_view _seasonIdn) {
    if (_seasonIdn.size() == 6 &&
        std::all_of(_seasonIdn.begin(), _seasonIdn.end(), [](char c) { return c >= '0' && c <= '9'; })) {
        const int iYear = static_cast<int>(*ReadInt(_seasonIdn.substr(0, 4))),
                  iMonth = static_cast<int>(*ReadInt(_seasonIdn.substr(4)));
        if (iYear >= 1 && iMonth >= 1 && iMonth <= 12) return DateTime::Of(iYear, iMonth, 1);
    }
    return DateTime::Now();
}
int KXUtil::GetOffsetSeasonIdn(int seasondIdn, int offsetMonth) {
    const DateTime time = GetDateBySeasonIdn(std::to_string(seasondIdn)).AddMonths(offsetMonth);
    return time.Year() * 100 + time.Month();
}
