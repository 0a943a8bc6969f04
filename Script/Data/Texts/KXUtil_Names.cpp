#include "Script/Data/Texts/KXUtil_Names.h"

#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/SocialTables.h"
#include "Script/Data/Texts/Spare/KXCommunityBanWords.h"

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
