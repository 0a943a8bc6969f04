#include "Script/Data/Texts/KXUtil_Names.h"

#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/SocialTables.h"
#include "Script/Data/Texts/Spare/KXCommunityBanWords.h"

namespace {

constexpr CodeRange Digits{'0', '9'}, Ideographs{0x4E00, 0x9FFF}, Hangul{0xAC00, 0xD7A3}, Kana{0x3040, 0x30FC};

bool In(char32_t letter, std::span<const CodeRange> ranges) {
    return std::any_of(ranges.begin(), ranges.end(),
                       [=](CodeRange range) { return range.first <= letter && letter <= range.last; });
}
template<class P> bool Any(std::string_view text, P wanted) {
    const std::u32string letters = Decode(text);
    return std::any_of(letters.begin(), letters.end(), wanted);
}

}  // namespace

// ---- letters

std::string KXUtil::ExtractStringByCdoe(std::string_view text, std::span<const CodeRange> ranges) {
    std::u32string letters = Decode(text);
    std::erase_if(letters, [=](char32_t letter) { return !In(letter, ranges); });
    return Encode(letters);
}
bool KXUtil::Regex_Match(std::string_view text, std::span<const CodeRange> ranges) {
    return Any(text, [=](char32_t letter) { return In(letter, ranges); });
}
std::string KXUtil::GetStringOnlyKorean(std::string_view text) {
    return ExtractStringByCdoe(text, std::span(&Hangul, 1));
}
std::string KXUtil::GetStringOnlyEnglish(std::string_view text) {
    constexpr CodeRange Letters[] = {{'a', 'z'}, {'A', 'Z'}};
    return ExtractStringByCdoe(text, Letters);
}

// ---- what players enter

bool KXUtil::CheckNickName(std::string_view text) {
    if (Any(text, [](char32_t letter) { return KindOf(letter) == CharKind::Space; })) return false;
    const std::string lower = Lower(text);

    // Each script by itself: a forbidden word is found though letters of another script break it up.
    constexpr CodeRange English[] = {{'a', 'z'}, {0x00C0, 0x024F}, {0x1E00, 0x1EFF}, Digits};
    constexpr CodeRange Hindi[] = {REGEX_HINDI, Digits}, Korean[] = {Hangul, Digits};
    constexpr CodeRange Japan[] = {Ideographs, Kana, Digits}, Chinese[] = {Ideographs, Digits};
    const struct {
        const char* name;
        std::span<const CodeRange> ranges;
    } scripts[] = {{"OnlyEnglish", English},
                   {"OnlyHindi", Hindi},
                   {"OnlyKorean", Korean},
                   {"OnlyJapan", Japan},
                   {"OnlyChinese", Chinese}};
    std::vector<std::string> copies;
    for (const auto& script : scripts) {
        copies.push_back(ExtractStringByCdoe(lower, script.ranges));
        Log(Format("{0} : {1}", script.name, copies.back()));
    }
    for (const TempClass& word : TableOf<NotAllowWordTable>().Get_NotAllowNameDic())
        for (const std::string& copy : copies)
            if (copy.find(word.Name) != std::string::npos) return false;

    std::u32string rest = Decode(lower);
    std::erase_if(rest, [&](char32_t letter) {
        return std::any_of(std::begin(scripts), std::end(scripts),
                           [=](const auto& script) { return In(letter, script.ranges); });
    });
    Log("ETC : " + Encode(rest));
    return rest.empty();
}

bool KXUtil::CheckPossibleText(std::string_view text) {
    const std::string english = Lower(GetStringOnlyEnglish(text)), korean = GetStringOnlyKorean(text);
    return KXCommunityBanWords::convert_(english) == english && KXCommunityBanWords::convert_(korean) == korean;
}

bool KXUtil::IsSpecial(std::string_view text) {
    constexpr CodeRange Hindi[] = {REGEX_HINDI, REGEX_HINDI_EXTEND};  // vowel signs are no word characters
    return Any(text, [&](char32_t letter) {
        return !IsWord(letter) && !In(letter, Hindi) && KindOf(letter) != CharKind::Space;
    });
}
bool KXUtil::IsValidString(std::string_view text) {
    constexpr CodeRange Lone[] = {{0x1100, 0x1112}, {0x3130, 0x3163}};
    return Regex_Match(text, Lone);
}

bool KXUtil::IsEmailAdress(std::string_view address) {
    const size_t at = address.find('@');
    if (at == std::string_view::npos) return false;
    auto IsPlain = [](char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9'); };
    for (std::string_view part : Split(address.substr(0, at), '.')) {
        if (part.empty()) return false;
        for (char c : part)
            if (!IsPlain(c) && std::string_view("!#$%&'*+/=?^_`{|}~-").find(c) == std::string_view::npos) return false;
    }
    const auto domains = Split(address.substr(at + 1), '.');
    for (std::string_view part : domains) {
        if (part.empty() || part.front() == '-' || part.back() == '-') return false;
        for (char c : part)
            if (!IsPlain(c) && c != '-') return false;
    }
    return domains.size() > 1;
}

void KXUtil::GetNickName(std::string_view nickNameInfo, std::string& nickName, bool& goldenPass) {
    const auto parts = Split(nickNameInfo, '|');
    goldenPass = parts.size() > 1 && SameIgnoringCase(Trim(parts[0]), "true");
    nickName = parts.size() > 1 ? parts[1] : nickNameInfo;
}
