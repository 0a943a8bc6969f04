#pragma once
// Every player card: who it is, stats at level 1, skills, pitches, body and look.
#include "Script/Data/Tables/KXBaseTable.h"
#include "Script/Data/Tables/Records/PlayerCards.h"

class PlayerCardTable : public KXFileTable<PlayerCardTable> {
public:
    static void SetCardDefaults(StaticData::sd_PlayerCard& card);  // a stat of 0 becomes 100; then CheckPitchSlot
    static void CheckPitchSlot(StaticData::sd_PlayerCard& card);   // a card without pitches gets the five usual ones

    using Cards = OrderedMap<int, StaticData::sd_PlayerCard>;  // by CardUID

    PlayerCardTable() : KXFileTable("PlayerCard") {}
    void Read(KXTableFile& file);
    const StaticData::sd_PlayerCard* Get_BasePlayerCardData(int cardID);  // none is reported
    const Cards& Get_PlayerCardDic_byKFS();
    int Count() const { return static_cast<int>(m_Data->Size()); }
    std::vector<const StaticData::sd_PlayerCard*> Get_EnableCardList() const;
    // The cards that a league has unlocked, for each grade from Common to Legendary.
    OrderedMap<eCardGrade, std::vector<int>> Get_CardListByLeague(int league, std::span<const int> excluded) const;
    TableRows<Cards> m_Data;

private:
    static void SetEyeTextureUVData(StaticData::sd_PlayerCard& card);  // NameUV from its text
};
