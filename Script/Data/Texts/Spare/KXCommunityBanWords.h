#pragma once
// Covers forbidden words with asterisks. A word is found in any case, and across blanks, digits and punctuation.
#include "Script/Game.h"

struct KXCommunityBanWords {
    static std::string star(int n) { return std::string(static_cast<size_t>(std::max(n, 0)), '*'); }
    static bool is_special(char32_t letter);  // printable ASCII that is no letter
    static std::string convert_(std::string_view text);
};
