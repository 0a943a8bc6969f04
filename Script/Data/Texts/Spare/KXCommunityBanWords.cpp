#include "Script/Data/Texts/Spare/KXCommunityBanWords.h"

#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/SocialTables.h"
#include "Script/Framework/Single.h"

namespace {
std::u32string LowerEach(std::u32string strLetters) {  // letter by letter, so that places stay the same
    for (char32_t& letter : strLetters)
        if (const std::u32string strOne = Decode(Lower(Encode(letter))); strOne.size() == 1) letter = strOne[0];
    return strLetters;
}
}  // namespace

bool KXCommunityBanWords::is_special(char32_t letter) {
    return letter >= ' ' && letter <= '~' && !(letter >= 'a' && letter <= 'z') && !(letter >= 'A' && letter <= 'Z');
}

std::string KXCommunityBanWords::convert_(std::string_view text) {
    std::u32string strText = Decode(text), strPlain;
    std::vector<size_t> listPlace;  // of the plain letters
    for (size_t i = 0; i < strText.size(); ++i)
        if (!is_special(strText[i])) {
            strPlain += strText[i];
            listPlace.push_back(i);
        }
    strPlain = LowerEach(std::move(strPlain));

    bool bMasked = false;
    for (const TempClass& word : TableOf<NotAllowWordTable>().Get_NotAllowNameDic()) {
        const std::u32string strWord = LowerEach(Decode(word.Name));
        if (strWord.empty()) continue;
        for (size_t i = strPlain.find(strWord); i != std::u32string::npos;
             i = strPlain.find(strWord, i + strWord.size())) {
            for (size_t j = i; j < i + strWord.size(); ++j) {
                strPlain[j] = '*';
                strText[listPlace[j]] = '*';
            }
            bMasked = true;
        }
    }
    return bMasked ? Encode(strText) : std::string(text);
}
