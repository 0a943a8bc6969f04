#include "Script/Data/Tables/SocialTables.h"

#include <unicode/coll.h>

#include "Script/Data/Options/DebugOptions.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Texts/KXUtil_Names.h"
#include "Script/Records/ServerTime.h"

// ---- emojis, pictures, badges

void EmojiTable::Read(KXTableFile& file) { mData = file.Rows<StaticData::sd_EmojiData>(); }

OrderedMap<int, const StaticData::sd_EmojiData*> EmojiTable::Data() {
    const DateTime now = ServerTime();
    OrderedMap<int, const StaticData::sd_EmojiData*> offer;
    const bool offerAll = DebugOptions::Current().IsAllUseEmoji;
    for (const auto& emoji : mData)
        if (offerAll || (emoji.IsActive && emoji.EmojiStartTime < now && now < emoji.EmojiEndTime))
            offer.Add(emoji.EmojiIDN, &emoji);
    return offer;
}

const StaticData::sd_EmojiData* EmojiTable::Get_EmojiInfo(int idn) {
    const auto* emoji = FindRow(mData, &StaticData::sd_EmojiData::EmojiIDN, idn);
    return emoji && !emoji->IsActive ? FindRow(mData, &StaticData::sd_EmojiData::EmojiIDN, 1) : emoji;
}

void ProfileTable::Read(KXTableFile& file) {
    m_Data = file.Sheet<StaticData::sd_Appearance>("Icon_Frame");
    m_Badges = file.Sheet<StaticData::sd_Badge>("Badge");
}
const std::vector<StaticData::sd_Appearance>& ProfileTable::Get_ProfileInfoList() { return *m_Data; }
const std::vector<StaticData::sd_Badge>& ProfileTable::Get_BadgeInfoList() { return *m_Badges; }
std::string ProfileTable::Get_PicFrameSpriteName(int idn) {
    const auto* row = Get_ProfileData(idn);
    return row ? row->ProfileName : "";
}
std::string ProfileTable::Get_BadgeSpriteName(int idn) {
    const auto* row = Get_BadgeData(idn);
    return row ? row->ProfileName : "";
}

// ---- forbidden words

void NotAllowWordTable::Read(KXTableFile& file) {
    m_Data = file.Rows<TempClass>();
    std::vector<std::u32string> lowered;
    for (const TempClass& word : m_Data)
        if (!word.Name.empty()) lowered.push_back(Decode(Lower(word.Name)));
    m_listLower = std::move(lowered);
}

const std::vector<TempClass>& NotAllowWordTable::Get_NotAllowNameDic() { return *m_Data; }

bool NotAllowWordTable::CheckAllow(std::string_view text) const {
    const std::u32string lower = Decode(Lower(text));
    const auto isSpace = [](char32_t letter) { return KindOf(letter) == CharKind::Space; };
    return !KXUtil::IsSpecial(text) && std::none_of(lower.begin(), lower.end(), isSpace) &&
           std::none_of(m_listLower.begin(), m_listLower.end(),
                        [&](const std::u32string& word) { return lower.find(word) != std::u32string::npos; });
}

std::string NotAllowWordTable::ReplaceNotAllow(std::string_view message, char32_t replacement) const {
    std::u32string masked = Decode(message), lower;
    for (char32_t letter : masked) {  // letter by letter, so that places stay the same
        const std::u32string one = Decode(Lower(Encode(letter)));
        lower += one.size() == 1 ? one[0] : letter;
    }
    for (const std::u32string& word : m_listLower)
        for (size_t i = lower.find(word); i != std::u32string::npos; i = lower.find(word, i + word.size()))
            std::fill_n(masked.begin() + static_cast<std::ptrdiff_t>(i), word.size(), replacement);
    return Encode(masked);
}

// ---- countries

void CountryTable::Read(KXTableFile& file) { m_Data = file.Rows<Country>(); }

const std::vector<const Country*>& CountryTable::Get_List() {
    CheckSort();
    return m_listSorted;
}
const Country* CountryTable::Get(std::string_view code) { return FindRow(m_Data, &Country::Code, code); }

void CountryTable::CheckSort() {
    const eLanguage language = KFSLocalization::Language();
    if (SortLanguage == language) return;
    SortLanguage = language;

    static constexpr const char* Locales[] = {"",   "en", "ko", "ja", "zh_Hans", "zh_Hant",
                                              "it", "es", "pt", "id", "vi",      "hi"};  // by eLanguage
    UErrorCode error = U_ZERO_ERROR;
    std::unique_ptr<icu::Collator> collator(
        icu::Collator::createInstance(icu::Locale(Locales[static_cast<int>(language)]), error));
    struct Entry {
        int place;  // before all names
        std::string name;
        const Country* country;
    };
    std::vector<Entry> entries;
    for (const Country& country : m_Data) {
        const int place = country.Code == "ANY" ? 0 : country.Code == "ALL" ? 1 : country.Code == "EU" ? 2 : 3;
        entries.push_back({place, KFSLocalization::Get(country.LocalKey), &country});
    }
    std::stable_sort(entries.begin(), entries.end(), [&](const Entry& a, const Entry& b) {
        if (a.place != b.place || a.place < 3) return a.place < b.place;
        UErrorCode failed = U_ZERO_ERROR;
        return collator ? collator->compareUTF8(a.name, b.name, failed) == UCOL_LESS : a.name < b.name;
    });
    m_listSorted.clear();
    for (const Entry& entry : entries) m_listSorted.push_back(entry.country);
}
