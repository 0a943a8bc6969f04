#include "Script/Data/Texts/KXUtil_Text.h"

#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/SocialTables.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Data/Texts/KXCommunityBanWords.h"
#include "Script/Framework/Ids/eString.h"
#include "Script/Framework/Single.h"

namespace {

constexpr CodeRange Digits{'0', '9'}, Ideographs{0x4E00, 0x9FFF}, Hangul{0xAC00, 0xD7A3}, Kana{0x3040, 0x30FC};

bool In(char32_t letter, std::span<const CodeRange> Ranges) {
    return std::any_of(Ranges.begin(), Ranges.end(),
                       [=](CodeRange range) { return range.first <= letter && letter <= range.last; });
}
template<class P> bool Any(std::string_view strText, P pWanted) {
    const std::u32string strLetters = Decode(strText);
    return std::any_of(strLetters.begin(), strLetters.end(), pWanted);
}

}  // namespace

// ---- letters

std::string KXUtil::ExtractStringByCdoe(std::string_view _strText, std::span<const CodeRange> Ranges) {
    std::u32string strLetters = Decode(_strText);
    std::erase_if(strLetters, [=](char32_t letter) { return !In(letter, Ranges); });
    return Encode(strLetters);
}
bool KXUtil::Regex_Match(std::string_view _strText, std::span<const CodeRange> Ranges) {
    return Any(_strText, [=](char32_t letter) { return In(letter, Ranges); });
}
std::string KXUtil::GetStringOnlyKorean(std::string_view _strText) {
    return ExtractStringByCdoe(_strText, std::span(&Hangul, 1));
}
std::string KXUtil::GetStringOnlyEnglish(std::string_view _strText) {
    constexpr CodeRange Letters[] = {{'a', 'z'}, {'A', 'Z'}};
    return ExtractStringByCdoe(_strText, Letters);
}

// ---- what players enter

bool KXUtil::CheckNickName(std::string_view _strText) {
    if (Any(_strText, [](char32_t letter) { return KindOf(letter) == CharKind::Space; })) return false;
    const std::string strLower = Lower(_strText);

    // Each script by itself: a forbidden word is found though letters of another script break it up.
    constexpr CodeRange English[] = {{'a', 'z'}, {0x00C0, 0x024F}, {0x1E00, 0x1EFF}, Digits};
    constexpr CodeRange Hindi[] = {REGEX_HINDI, Digits}, Korean[] = {Hangul, Digits};
    constexpr CodeRange Japan[] = {Ideographs, Kana, Digits}, Chinese[] = {Ideographs, Digits};
    const struct {
        const char* strName;
        std::span<const CodeRange> Ranges;
    } listScript[] = {{"OnlyEnglish", English},
                      {"OnlyHindi", Hindi},
                      {"OnlyKorean", Korean},
                      {"OnlyJapan", Japan},
                      {"OnlyChinese", Chinese}};
    std::vector<std::string> listCopy;
    for (const auto& script : listScript) {
        listCopy.push_back(ExtractStringByCdoe(strLower, script.Ranges));
        Log(Format("{0} : {1}", script.strName, listCopy.back()));
    }
    for (const TempClass& word : TableOf<NotAllowWordTable>().Get_NotAllowNameDic())
        for (const std::string& strCopy : listCopy)
            if (strCopy.find(word.Name) != std::string::npos) return false;

    std::u32string strRest = Decode(strLower);
    std::erase_if(strRest, [&](char32_t letter) {
        return std::any_of(std::begin(listScript), std::end(listScript),
                           [=](const auto& script) { return In(letter, script.Ranges); });
    });
    Log("ETC : " + Encode(strRest));
    return strRest.empty();
}

bool KXUtil::CheckPossibleText(std::string_view _strText) {
    const std::string strEnglish = Lower(GetStringOnlyEnglish(_strText)), strKorean = GetStringOnlyKorean(_strText);
    return KXCommunityBanWords::convert_(strEnglish) == strEnglish &&
           KXCommunityBanWords::convert_(strKorean) == strKorean;
}

bool KXUtil::IsSpecial(std::string_view _strText) {
    constexpr CodeRange Hindi[] = {REGEX_HINDI, REGEX_HINDI_EXTEND};  // vowel signs are no word characters
    return Any(_strText, [&](char32_t letter) {
        return !IsWord(letter) && !In(letter, Hindi) && KindOf(letter) != CharKind::Space;
    });
}
bool KXUtil::IsValidString(std::string_view _strText) {
    constexpr CodeRange Lone[] = {{0x1100, 0x1112}, {0x3130, 0x3163}};
    return Regex_Match(_strText, Lone);
}

bool KXUtil::IsEmailAdress(std::string_view maillAdress) {
    const size_t iAt = maillAdress.find('@');
    if (iAt == std::string_view::npos) return false;
    auto IsPlain = [](char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9'); };
    for (std::string_view strPart : Split(maillAdress.substr(0, iAt), '.')) {
        if (strPart.empty()) return false;
        for (char c : strPart)
            if (!IsPlain(c) && std::string_view("!#$%&'*+/=?^_`{|}~-").find(c) == std::string_view::npos) return false;
    }
    const auto listDomain = Split(maillAdress.substr(iAt + 1), '.');
    for (std::string_view strPart : listDomain) {
        if (strPart.empty() || strPart.front() == '-' || strPart.back() == '-') return false;
        for (char c : strPart)
            if (!IsPlain(c) && c != '-') return false;
    }
    return listDomain.size() > 1;
}

void KXUtil::GetNickName(std::string_view nickNameInfo, std::string& nickName, bool& goldenPass) {
    const auto listPart = Split(nickNameInfo, '|');
    goldenPass = listPart.size() > 1 && SameIgnoringCase(Trim(listPart[0]), "true");
    nickName = listPart.size() > 1 ? listPart[1] : nickNameInfo;
}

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
