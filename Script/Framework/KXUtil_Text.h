#pragma once
// Texts of amounts, times and seasons, and the checks of what players type. All of it is called as KXUtil::...
#include "Script/Game.h"

// Letters from the first to the last, both included.
struct CodeRange {
    char32_t first, last;
};

struct KXUtilText {
    template<class... A> static std::string Format(std::string_view strMessage, const A&... args) {
        return ::engine::Format(strMessage, args...);
    }

    // ---- letters by their range
    static constexpr CodeRange REGEX_HINDI{0x0900, 0x097F}, REGEX_HINDI_EXTEND{0xA830, 0xA8FF};
    static std::string ExtractStringByCdoe(std::string_view _strText,
                                           std::span<const CodeRange> Ranges);              // keeps these
    static bool Regex_Match(std::string_view _strText, std::span<const CodeRange> Ranges);  // holds one of these
    static std::string GetStringOnlyCJK(std::string_view _strText);
    static std::string GetStringOnlyKorean(std::string_view _strText);
    static std::string GetStringOnlyEnglish(std::string_view _strText);

    // ---- names and addresses that players enter
    static bool CheckNickName(std::string_view _strText);      // fit for a player
    static bool CheckPossibleText(std::string_view _strText);  // no forbidden word in its English or Korean letters
    static bool IsSpace(std::string_view _strText) { return _strText.find(' ') != std::string_view::npos; }
    static bool IsSpecial(std::string_view _strText);      // more than words, blanks and Hindi
    static bool IsSpecialWrod(std::string_view _strText);  // more than word characters; a blank counts
    static bool IsValidString(std::string_view _strText);  // holds a lone Korean letter
    static bool IsEmailAdress(std::string_view maillAdress);
    static int GetLineCount(std::string_view _strtText);
    // "true|Name" names a player with a golden pass, "Name" one without.
    static void GetNickName(std::string_view nickNameInfo, std::string& nickName, bool& goldenPass);

    // ---- numbers
    static std::string GetThousandCommaText(int64_t data);  // 1,234,567; 0 for what is below 1
    static std::string GetThousandCommaText(double data, const CurrencyForm& formatInfo) {
        return CurrencyText(data, formatInfo);
    }
    static std::string GetFloatToPercent(float _f) { return std::to_string(ToInt(_f * 100)); }
    static std::string GetIntToPercent(int _value, int _rate, int _degree);  // 12345, 1000, 1: 12.3
    static int GetNumberLen(int iNum) { return static_cast<int>(std::to_string(iNum).size()); }
    static std::string ToRoman(int number);          // 1 to 3999; else empty
    static std::string ToOrdinal(int value);         // 1st, 11th
    static std::string GetOrdinalSuffix(int input);  // by the last digits, below 0 too

    // ---- time left
    static std::string GetTimeSpanOne(TimeSpan span);         // 2 days
    static std::string GetTimeSpanTwoByLocal(TimeSpan span);  // 26 hours 15 minutes
    static std::string GetTimeSpanTwo(TimeSpan span);         // 01d 01h
    static std::string GetTimeSpanThree(TimeSpan span);       // 01d 02h 03m

    // ---- dates, all UTC. A season is a month, written as 202403.
    static std::string TimeToString(DateTime time) { return DateText(time); }  // 03/05/2024 14:07:09
    static DateTime ConvertToUtcTime(int64_t timestamp);                       // milliseconds since 1970
    static DateTime ConvertToUtcTime(std::string_view str_timestamp);          // now, for what is no time
    static DateTime GetAddDayUTC_0(DateTime _time, int _addDay) { return _time.Date() + TimeSpan::Days(_addDay); }
    static std::string GetSeasonIdn(DateTime dateTime);
    static DateTime GetDateBySeasonIdn(std::string_view _seasonIdn);  // its first day; now, for what is no season
    static std::string SeasonNameToString(DateTime dateTime) { return DateText(dateTime, "MMM.yyyy"); }
    static int GetOffsetSeasonIdn(int seasondIdn, int offsetMonth);
};
