#pragma once
// What players type: names and their checks, letters by their script.
#include "Script/Framework/KXUtil.h"

// Letters from the first to the last, both included.
struct CodeRange {
    char32_t first, last;
};

namespace KXUtil {

bool CheckNickName(std::string_view text);  // fit for a player
inline bool IsSpace(std::string_view text) { return text.find(' ') != std::string_view::npos; }
bool IsSpecial(std::string_view text);  // more than words, blanks and Hindi
// "true|Name" names a player with a golden pass, "Name" one without.
void GetNickName(std::string_view nickNameInfo, std::string& nickName, bool& goldenPass);

constexpr CodeRange REGEX_HINDI{0x0900, 0x097F}, REGEX_HINDI_EXTEND{0xA830, 0xA8FF};
std::string ExtractStringByCdoe(std::string_view text, std::span<const CodeRange> ranges);  // keeps these
std::string GetStringOnlyKorean(std::string_view text);

// ---- Not called by the game itself.
std::string GetStringOnlyEnglish(std::string_view text);
bool Regex_Match(std::string_view text, std::span<const CodeRange> ranges);  // holds one of these letters
bool CheckPossibleText(std::string_view text);  // no forbidden word in its English or Korean letters
bool IsValidString(std::string_view text);      // holds a lone Korean letter
bool IsEmailAdress(std::string_view address);

}  // namespace KXUtil
