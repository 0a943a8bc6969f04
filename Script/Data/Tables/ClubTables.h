#pragma once
// The tables of the clubs: their leagues, what members give each other, gifts, emblems.
#include "Script/Data/Tables/KXBaseTable.h"
#include "Script/Data/Tables/Records/Leagues.h"
#include "Script/Records/Clubs.h"

class ClubLeagueTable : public KXFileTable<ClubLeagueTable> {
public:
    ClubLeagueTable() : KXFileTable("ClubLeague") {}
    void Read(KXTableFile& file);
    const StaticData::sd_ClubLeague* Get_League(int clubLeagueUIDN);
    const StaticData::sd_ClubLeague* Get_LeagueByPoint(int leaguePoint);  // the last whose cut line is reached
    const StaticData::sd_ClubRankReward* Get_RankReward(int rank) const {
        return FindRow(m_RankRewardData, &StaticData::sd_ClubRankReward::ClubLeagueRank, rank);
    }
    const StaticData::sd_ClubLeagueReward* Get_LeagueReward(int league) const {
        return FindRow(m_LeagueRewardData, &StaticData::sd_ClubLeagueReward::LeagueIDN, league);
    }
    RowList<StaticData::sd_ClubLeague> m_LeagueData;
    RowList<StaticData::sd_ClubLeagueReward> m_LeagueRewardData;
    RowList<StaticData::sd_ClubRankReward> m_RankRewardData;
};

class ClubDonationTable : public KXFileTable<ClubDonationTable> {
public:
    ClubDonationTable() : KXFileTable("ClubDonation") {}
    void Read(KXTableFile& file);
    const PacketData::sd_ClubDonation* GetClubDonation(int league);  // of the nearest league with a rule
    const PacketData::sd_ClubDonationByCard* GetClubDonationByCard(eCardGrade grade);
    bool IsEnableCardRequest(int league, eCardGrade grade);
    RowList<PacketData::sd_ClubDonation> m_Data_Donation;
    RowList<PacketData::sd_ClubDonationByCard> m_Data_Card;
    int ClubDonationMaxLeague = 0;

    // Not called by the game itself.
    const std::vector<PacketData::sd_ClubDonationByCard>& GetAllClubDonationByCard();
};

class ClubGiftTable : public KXFileTable<ClubGiftTable> {
public:
    ClubGiftTable() : KXFileTable("ClubGift") {}
    void Read(KXTableFile& file);
    const sd_ClubGiftData* Get(int id);
    const sd_ClubGiftData* Get(std::string_view productID);
    RowList<sd_ClubGiftData> m_Data;
};

// One club emblem that a club can choose.
struct sd_ClubLogoData : Record {
    PacketData::eClubLogo LogoType{};
    std::string ResourceName;    // the name of the emblem's sprite
    int32_t UnlockClubLeague{};  // the club league from which on the emblem can be chosen
    int32_t LogoOrder{};         // the emblems are listed for selection in ascending LogoOrder
    FIELDS(LogoType, ResourceName, UnlockClubLeague, LogoOrder)
};

class ClubLogoTable : public KXFileTable<ClubLogoTable> {
public:
    ClubLogoTable() : KXFileTable("ClientClubLogo") {}
    void Read(KXTableFile& file);
    const sd_ClubLogoData* Get(PacketData::eClubLogo logoType);  // the bear in place of a missing one
    std::vector<const sd_ClubLogoData*> GetUnLockList(int targetLeague) const;
    RowList<sd_ClubLogoData> m_Data;
};
