#pragma once
// What cards gain and cost from level to level, what surplus ones are worth, and what boosts trophies.
#include "Script/Data/Tables/KXBaseTable.h"
#include "Script/Data/Tables/Records/PlayerCards.h"
#include "Script/Records/SeasonPass.h"

class CardUpgradeTable : public KXFileTable<CardUpgradeTable> {
public:
    using Stats = OrderedMap<int, std::vector<int>>;  // a stat's values from level 1 on, by the first of them

    CardUpgradeTable() : KXFileTable("Card_Upgrade") {}
    void Read(KXTableFile& file);

    // Both throw std::out_of_range for what the table hasn't got.
    const std::vector<int>& GetStatList(int baseStat);
    int GetStat(int baseStat, int level);

    // The step up from that level, or none. Below the grade's lowest level: its first step.
    const StaticData::sd_CardUpgrade* Get_CardUpgradeInfo(eCardGrade grade, int level);
    // How many cards are still missing for the top level; below 0: the surplus.
    int Get_MaxReaminExp(eCardGrade grade, int level, int exp);

    RowList<StaticData::sd_CardUpgrade> UpgradePriceList;
    TableRows<Stats> CardStats;
};

class EliteShardTable : public KXFileTable<EliteShardTable> {
public:
    EliteShardTable() : KXFileTable("Elite_Shard") {}
    void Read(KXTableFile& file);
    int Count(eCardGrade grade) const;  // shards for a surplus card
    RowList<StaticData::sd_ExchangeEliteShard> mData;
};

class BoostTable : public KXFileTable<BoostTable> {
public:
    BoostTable() : KXFileTable("BoostInfo") {}
    void Read(KXTableFile& file);
    // Of the season's row, or the nearest one's. No boost for a league that the row doesn't name.
    PacketData::pd_TrophyBoostDetailInfo Get_TrophyBoost(int seasonIDN, int leagueIDN) const;
    RowList<PacketData::pd_TrophyBoostInfo> m_TrophyBoostData;
};
