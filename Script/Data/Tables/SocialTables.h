#pragma once
// Emojis, profile pictures and badges, forbidden words, countries.
#include "Script/Data/Tables/KXBaseTable.h"
#include "Script/Data/Tables/Records/Appearance.h"
#include "Script/Data/Tables/Records/Texts.h"

class EmojiTable : public KXFileTable<EmojiTable> {
public:
    EmojiTable() : KXFileTable("Emoji") {}
    void Read(KXTableFile& file);
    OrderedMap<int, const StaticData::sd_EmojiData*> Data();  // on offer now, by EmojiIDN
    const StaticData::sd_EmojiData* Get_EmojiInfo(int idn);   // emoji 1 in place of an inactive one
    RowList<StaticData::sd_EmojiData> mData;
};

class ProfileTable : public KXFileTable<ProfileTable> {
public:
    static constexpr int PlainFrame = 20001;  // every account has it

    ProfileTable() : KXFileTable("ProfileAppearance") {}
    void Read(KXTableFile& file);
    const std::vector<StaticData::sd_Appearance>& Get_ProfileInfoList();
    const StaticData::sd_Appearance* Get_ProfileData(int idn) const {
        return FindRow(m_Data, &StaticData::sd_Appearance::ProfileIDN, idn);
    }
    const StaticData::sd_Badge* Get_BadgeData(int idn) const {
        return FindRow(m_Badges, &StaticData::sd_Badge::ProfileIDN, idn);
    }
    std::string Get_PicFrameSpriteName(int idn);  // empty when there is none
    RowList<StaticData::sd_Appearance> m_Data;
    RowList<StaticData::sd_Badge> m_Badges;

    // Not called by the game itself.
    const std::vector<StaticData::sd_Badge>& Get_BadgeInfoList();
    std::string Get_BadgeSpriteName(int idn);
};

class NotAllowWordTable : public KXFileTable<NotAllowWordTable> {
public:
    NotAllowWordTable() : KXFileTable("NotAllowWord") {}
    void Read(KXTableFile& file);
    const std::vector<TempClass>& Get_NotAllowNameDic();
    bool CheckAllow(std::string_view text) const;  // no blank, no special character, no forbidden word in any case
    std::string ReplaceNotAllow(std::string_view message, char32_t replacement) const;  // covers every forbidden word
    RowList<TempClass> m_Data;

private:
    RowList<std::u32string> m_listLower;  // the words in lower case, without empty ones
};

class CountryTable : public KXFileTable<CountryTable> {
public:
    CountryTable() : KXFileTable("Country") {}
    void Read(KXTableFile& file);
    const std::vector<const Country*>& Get_List();  // "ANY", "ALL", "EU", then by their names in the current language
    const Country* Get(std::string_view code);      // or none
    RowList<Country> m_Data;

private:
    void CheckSort();
    std::vector<const Country*> m_listSorted;
    eLanguage SortLanguage = eLanguage::None;
};
