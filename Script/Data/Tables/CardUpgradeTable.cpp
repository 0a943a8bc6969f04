#include "Script/Data/Tables/CardUpgradeTable.h"

void CardUpgradeTable::Read(KXTableFile& file) {
    UpgradePriceList = file.Sheet<StaticData::sd_CardUpgrade>("Upgrade_Price");
    Stats stats;
    for (StaticData::sd_CardStat& row : file.Sheet<StaticData::sd_CardStat>("Upgrade_Stat")) {
        if (row.stats_Lv.empty()) continue;
        const int iBase = row.stats_Lv.front();
        if (!stats.Add(iBase, std::move(row.stats_Lv)))
            throw std::runtime_error(Format("The stat {0} stands twice", iBase));
    }
    CardStats = std::move(stats);
}

const std::vector<int>& CardUpgradeTable::GetStatList(int iBaseStat) {
    const std::vector<int>* pList = CardStats->Find(iBaseStat);
    if (!pList) throw std::out_of_range(Format("can't exist base stat {0} in Card_Upgrade.Upgrade_Stat", iBaseStat));
    return *pList;
}

int CardUpgradeTable::GetStat(int iBaseStat, int iLevel) {
    const std::vector<int>& list = GetStatList(iBaseStat);
    if (iLevel < 1 || static_cast<size_t>(iLevel) > list.size())
        throw std::out_of_range(Format("{0}, baseStat:{1} error in Card_Upgrade.Upgrade_Stat", iLevel, iBaseStat));
    return list[static_cast<size_t>(iLevel) - 1];
}

const StaticData::sd_CardUpgrade* CardUpgradeTable::Get_CardUpgradeInfo(eCardGrade eGrade, int iLevel) {
    const StaticData::sd_CardUpgrade *pFirst = nullptr, *pOwn = nullptr;  // the first level-up that asks for cards
    for (const auto& row : UpgradePriceList) {
        if (row.CardGrade != eGrade) continue;
        if (!pFirst && row.UpgCondition > 0) pFirst = &row;
        if (!pOwn && row.CardLv == iLevel) pOwn = &row;
    }
    return pFirst && iLevel < pFirst->CardLv ? pFirst : pOwn;
}

int CardUpgradeTable::Get_MaxReaminExp(eCardGrade eGrade, int iLevel, int iExp) {
    int iNeeded = 0;
    for (const auto& row : UpgradePriceList)
        if (row.CardGrade == eGrade && row.CardLv >= iLevel) iNeeded += row.UpgCondition;
    return iNeeded - iExp;
}

void EliteShardTable::Read(KXTableFile& file) {
    mData = file.Sheet<StaticData::sd_ExchangeEliteShard>("Exchange_Shard");
}

int EliteShardTable::Count(eCardGrade eGrade) const {
    const auto* pRow = FindRow(mData, &StaticData::sd_ExchangeEliteShard::CardGrade, eGrade);
    return pRow ? pRow->ExchangeShard : 0;
}

void BoostTable::Read(KXTableFile& file) {
    auto rows = file.Sheet<PacketData::pd_TrophyBoostInfo>("TrophyBoost");
    for (PacketData::pd_TrophyBoostInfo& row : rows) {
        for (const std::string* pLeague :
             {&row.League1,  &row.League2,  &row.League3,  &row.League4,  &row.League5,  &row.League6,  &row.League7,
              &row.League8,  &row.League9,  &row.League10, &row.League11, &row.League12, &row.League13, &row.League14,
              &row.League15, &row.League16, &row.League17, &row.League18, &row.League19, &row.League20}) {
            std::vector<int32_t> numbers;
            const JsonValue list = pLeague->empty() ? JsonValue() : JsonValue::Parse(*pLeague);
            for (const JsonValue& item : list.Items()) numbers.push_back(static_cast<int32_t>(item.Int()));
            row.DetailList.push_back(std::make_shared<PacketData::pd_TrophyBoostDetailInfo>(numbers));
        }
    }
    m_TrophyBoostData = std::move(rows);
}

PacketData::pd_TrophyBoostDetailInfo BoostTable::Get_TrophyBoost(int iSeasonIDN, int iLeagueIDN) const {
    const PacketData::pd_TrophyBoostInfo* pSeason =
        FindRow(m_TrophyBoostData, &PacketData::pd_TrophyBoostInfo::IDN, iSeasonIDN);
    if (!pSeason && !m_TrophyBoostData->empty())
        pSeason =
            iSeasonIDN < m_TrophyBoostData->front().IDN ? &m_TrophyBoostData->front() : &m_TrophyBoostData->back();
    if (pSeason)
        for (const auto& pDetail : pSeason->DetailList)
            if (pDetail->LeagueIDN == iLeagueIDN) return *pDetail;
    return {iLeagueIDN, 0, 0};
}
