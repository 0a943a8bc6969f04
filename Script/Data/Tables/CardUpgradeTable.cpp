#include "Script/Data/Tables/CardUpgradeTable.h"

void CardUpgradeTable::Read(KXTableFile& file) {
    UpgradePriceList = file.Sheet<StaticData::sd_CardUpgrade>("Upgrade_Price");
    Stats stats;
    for (StaticData::sd_CardStat& row : file.Sheet<StaticData::sd_CardStat>("Upgrade_Stat")) {
        if (row.stats_Lv.empty()) continue;
        const int lowest = row.stats_Lv.front();
        if (!stats.Add(lowest, std::move(row.stats_Lv)))
            throw std::runtime_error(Format("The stat {0} stands twice", lowest));
    }
    CardStats = std::move(stats);
}

const std::vector<int>& CardUpgradeTable::GetStatList(int baseStat) {
    const std::vector<int>* list = CardStats->Find(baseStat);
    if (!list) throw std::out_of_range(Format("can't exist base stat {0} in Card_Upgrade.Upgrade_Stat", baseStat));
    return *list;
}

int CardUpgradeTable::GetStat(int baseStat, int level) {
    const std::vector<int>& list = GetStatList(baseStat);
    if (level < 1 || static_cast<size_t>(level) > list.size())
        throw std::out_of_range(Format("{0}, baseStat:{1} error in Card_Upgrade.Upgrade_Stat", level, baseStat));
    return list[static_cast<size_t>(level) - 1];
}

const StaticData::sd_CardUpgrade* CardUpgradeTable::Get_CardUpgradeInfo(eCardGrade grade, int level) {
    const StaticData::sd_CardUpgrade *first = nullptr, *own = nullptr;  // the first level-up that asks for cards
    for (const auto& row : UpgradePriceList) {
        if (row.CardGrade != grade) continue;
        if (!first && row.UpgCondition > 0) first = &row;
        if (!own && row.CardLv == level) own = &row;
    }
    return first && level < first->CardLv ? first : own;
}

int CardUpgradeTable::Get_MaxReaminExp(eCardGrade grade, int level, int exp) {
    int needed = 0;
    for (const auto& row : UpgradePriceList)
        if (row.CardGrade == grade && row.CardLv >= level) needed += row.UpgCondition;
    return needed - exp;
}

void EliteShardTable::Read(KXTableFile& file) {
    mData = file.Sheet<StaticData::sd_ExchangeEliteShard>("Exchange_Shard");
}

int EliteShardTable::Count(eCardGrade grade) const {
    const auto* row = FindRow(mData, &StaticData::sd_ExchangeEliteShard::CardGrade, grade);
    return row ? row->ExchangeShard : 0;
}

void BoostTable::Read(KXTableFile& file) {
    auto rows = file.Sheet<PacketData::pd_TrophyBoostInfo>("TrophyBoost");
    for (PacketData::pd_TrophyBoostInfo& row : rows) {
        for (const std::string* league :
             {&row.League1,  &row.League2,  &row.League3,  &row.League4,  &row.League5,  &row.League6,  &row.League7,
              &row.League8,  &row.League9,  &row.League10, &row.League11, &row.League12, &row.League13, &row.League14,
              &row.League15, &row.League16, &row.League17, &row.League18, &row.League19, &row.League20}) {
            std::vector<int32_t> numbers;
            const JsonValue list = league->empty() ? JsonValue() : JsonValue::Parse(*league);
            for (const JsonValue& item : list.Items()) numbers.push_back(static_cast<int32_t>(item.Int()));
            row.DetailList.push_back(std::make_shared<PacketData::pd_TrophyBoostDetailInfo>(numbers));
        }
    }
    m_TrophyBoostData = std::move(rows);
}

PacketData::pd_TrophyBoostDetailInfo BoostTable::Get_TrophyBoost(int seasonIDN, int leagueIDN) const {
    const PacketData::pd_TrophyBoostInfo* season =
        FindRow(m_TrophyBoostData, &PacketData::pd_TrophyBoostInfo::IDN, seasonIDN);
    if (!season && !m_TrophyBoostData->empty())
        season = seasonIDN < m_TrophyBoostData->front().IDN ? &m_TrophyBoostData->front() : &m_TrophyBoostData->back();
    if (season)
        for (const auto& detail : season->DetailList)
            if (detail->LeagueIDN == leagueIDN) return *detail;
    return {leagueIDN, 0, 0};
}
