#include "Script/Data/Texts/Spare/KXCommunityBanWords.h"

#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/SocialTables.h"
#include "Script/Framework/Single.h"

namespace {
std::u32string LowerEach(std::u32string letters) {  // letter by letter, so that places stay the same
    for (char32_t& letter : letters)
        if (const std::u32string one = Decode(Lower(Encode(letter))); one.size() == 1) letter = one[0];
    return letters;
}
}  // namespace

bool KXCommunityBanWords::is_special(char32_t letter) {
    return letter >= ' ' && letter <= '~' && !(letter >= 'a' && letter <= 'z') && !(letter >= 'A' && letter <= 'Z');
}

std::string KXCommunityBanWords::convert_(std::string_view text) {
    std::u32string decoded = Decode(text), plain;
    std::vector<size_t> places;  // of the plain letters
    for (size_t i = 0; i < decoded.size(); ++i)
        if (!is_special(decoded[i])) {
            plain += decoded[i];
            places.push_back(i);
        }
    plain = LowerEach(std::move(plain));

    bool masked = false;
    for (const TempClass& word : TableOf<NotAllowWordTable>().Get_NotAllowNameDic()) {
        const std::u32string banned = LowerEach(Decode(word.Name));
        if (banned.empty()) continue;
        for (size_t i = plain.find(banned); i != std::u32string::npos; i = plain.find(banned, i + banned.size())) {
            for (size_t j = i; j < i + banned.size(); ++j) {
                plain[j] = '*';
                decoded[places[j]] = '*';
            }
            masked = true;
        }
    }
    return masked ? Encode(decoded) : std::string(text);
}
