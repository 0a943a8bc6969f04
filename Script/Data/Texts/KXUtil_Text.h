#pragma once
// Texts of amounts, times and seasons.
#include "Script/Framework/KXUtil.h"

namespace KXUtil {

// ---- numbers
std::string GetThousandCommaText(int64_t data);                // 1,234,567; 0 for what is below 1
std::string GetIntToPercent(int value, int rate, int degree);  // 12345, 1000, 1: 12.3
std::string ToRoman(int number);                               // 1 to 3999; else empty
std::string ToOrdinal(int value);                              // 1st, 11th
std::string GetOrdinalSuffix(int input);                       // by the last digits, below 0 too

// ---- time left
std::string GetTimeSpanOne(TimeSpan span);         // 2 days
std::string GetTimeSpanTwoByLocal(TimeSpan span);  // 26 hours 15 minutes
std::string GetTimeSpanTwo(TimeSpan span);         // 01d 01h
std::string GetTimeSpanThree(TimeSpan span);       // 01d 02h 03m

// ---- dates, all UTC. A season is a month, written as 202403.
inline std::string TimeToString(DateTime time) { return DateText(time); }  // 03/05/2024 14:07:09
inline DateTime GetAddDayUTC_0(DateTime time, int addDay) { return time.Date() + TimeSpan::Days(addDay); }
std::string GetSeasonIdn(DateTime dateTime);
DateTime GetDateBySeasonIdn(std::string_view seasonIdn);  // its first day; now, for what is no season
inline std::string SeasonNameToString(DateTime dateTime) { return DateText(dateTime, "MMM.yyyy"); }
int GetOffsetSeasonIdn(int seasondIdn, int offsetMonth);

// ---- Not called by the game itself.
inline std::string GetThousandCommaText(double data, const CurrencyForm& formatInfo) {
    return CurrencyText(data, formatInfo);
}
inline int GetNumberLen(int number) { return static_cast<int>(std::to_string(number).size()); }
DateTime ConvertToUtcTime(int64_t timestamp);           // milliseconds since 1970
DateTime ConvertToUtcTime(std::string_view timestamp);  // now, for what is no time

}  // namespace KXUtil
