#pragma once
// Texts of amounts, times and seasons, and the checks of what players type.
#include "Script/Framework/KXUtil.h"

// Letters from the first to the last, both included.
struct CodeRange {
    char32_t first, last;
};

namespace KXUtil {

// ---- letters by their range
constexpr CodeRange REGEX_HINDI{0x0900, 0x097F}, REGEX_HINDI_EXTEND{0xA830, 0xA8FF};
std::string ExtractStringByCdoe(std::string_view _strText, std::span<const CodeRange> Ranges);  // keeps these
bool Regex_Match(std::string_view _strText, std::span<const CodeRange> Ranges);                 // holds one of these
std::string GetStringOnlyKorean(std::string_view _strText);
std::string GetStringOnlyEnglish(std::string_view _strText);

// ---- names that players enter
bool CheckNickName(std::string_view _strText);  // fit for a player
inline bool IsSpace(std::string_view _strText) { return _strText.find(' ') != std::string_view::npos; }
bool IsSpecial(std::string_view _strText);  // more than words, blanks and Hindi
// "true|Name" names a player with a golden pass, "Name" one without.
void GetNickName(std::string_view nickNameInfo, std::string& nickName, bool& goldenPass);

// ---- numbers
std::string GetThousandCommaText(int64_t data);                   // 1,234,567; 0 for what is below 1
std::string GetIntToPercent(int _value, int _rate, int _degree);  // 12345, 1000, 1: 12.3
std::string ToRoman(int number);                                  // 1 to 3999; else empty
std::string ToOrdinal(int value);                                 // 1st, 11th
std::string GetOrdinalSuffix(int input);                          // by the last digits, below 0 too

// ---- time left
std::string GetTimeSpanOne(TimeSpan span);         // 2 days
std::string GetTimeSpanTwoByLocal(TimeSpan span);  // 26 hours 15 minutes
std::string GetTimeSpanTwo(TimeSpan span);         // 01d 01h
std::string GetTimeSpanThree(TimeSpan span);       // 01d 02h 03m

// ---- dates, all UTC. A season is a month, written as 202403.
inline std::string TimeToString(DateTime time) { return DateText(time); }  // 03/05/2024 14:07:09
inline DateTime GetAddDayUTC_0(DateTime _time, int _addDay) { return _time.Date() + TimeSpan::Days(_addDay); }
std::string GetSeasonIdn(DateTime dateTime);
DateTime GetDateBySeasonIdn(std::string_view _seasonIdn);  // its first day; now, for what is no season
inline std::string SeasonNameToString(DateTime dateTime) { return DateText(dateTime, "MMM.yyyy"); }
int GetOffsetSeasonIdn(int seasondIdn, int offsetMonth);

// ---- Not called by the game itself.
bool CheckPossibleText(std::string_view _strText);  // no forbidden word in its English or Korean letters
bool IsValidString(std::string_view _strText);      // holds a lone Korean letter
bool IsEmailAdress(std::string_view maillAdress);
inline std::string GetThousandCommaText(double data, const CurrencyForm& formatInfo) {
    return CurrencyText(data, formatInfo);
}
inline int GetNumberLen(int iNum) { return static_cast<int>(std::to_string(iNum).size()); }
DateTime ConvertToUtcTime(int64_t timestamp);               // milliseconds since 1970
DateTime ConvertToUtcTime(std::string_view str_timestamp);  // now, for what is no time

}  // namespace KXUtil
