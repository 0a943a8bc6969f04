#include "Script/Data/Tables/CardUpgradeTable.h"
#include "Script/Data/Tables/PlayerCardTable.h"

#include "Script/Framework/KXUtil.h"

// ---- cards

void PlayerCardTable::Read(KXTableFile& file) {
    auto rows = file.Rows<StaticData::sd_PlayerCard>();
    for (StaticData::sd_PlayerCard& card : rows) {
        SetEyeTextureUVData(card);
        SetCardDefaults(card);
    }
    m_Data = RowsByKey(std::move(rows), &StaticData::sd_PlayerCard::CardUID);
}

void PlayerCardTable::SetEyeTextureUVData(StaticData::sd_PlayerCard& card) {
    float fNumbers[4] = {};
    size_t iNumber = 0;
    const std::string& strText = card.NameTextureUV;
    for (size_t i = 0; i < strText.size() && iNumber < 4;) {
        if (strText[i] < '0' || strText[i] > '9') {
            ++i;
            continue;
        }
        for (; i < strText.size() && strText[i] >= '0' && strText[i] <= '9'; ++i)
            fNumbers[iNumber] = fNumbers[iNumber] * 10 + static_cast<float>(strText[i] - '0');
        ++iNumber;
    }
    card.NameUV = {fNumbers[0], fNumbers[1], fNumbers[2], fNumbers[3]};
}

const StaticData::sd_PlayerCard* PlayerCardTable::Get_BasePlayerCardData(int iCardID) {
    const auto* pCard = Get_PlayerCardDic_byKFS().Find(iCardID);
    if (!pCard) KXUtil::LogError("존재하지 않는 카드 ID 입니다. (CardID : {0})", iCardID);
    return pCard;
}

const PlayerCardTable::Cards& PlayerCardTable::Get_PlayerCardDic_byKFS() {
    CheckLoadTable();
    return *m_Data;
}

std::vector<const StaticData::sd_PlayerCard*> PlayerCardTable::Get_EnableCardList() const {
    std::vector<const StaticData::sd_PlayerCard*> list;
    for (const auto& [iCardID, card] : m_Data)
        if (card.Visible) list.push_back(&card);
    return list;
}

OrderedMap<eCardGrade, std::vector<int>> PlayerCardTable::Get_CardListByLeague(int iLeague,
                                                                               std::span<const int> listExcept) const {
    OrderedMap<eCardGrade, std::vector<int>> grades{
        {eCardGrade::Common, {}}, {eCardGrade::Rare, {}}, {eCardGrade::Epic, {}}, {eCardGrade::Legendary, {}}};
    for (const auto& [iCardID, card] : m_Data) {
        if (card.UnlockLeague == 0 || card.UnlockLeague > iLeague || !card.Visible) continue;
        if (std::find(listExcept.begin(), listExcept.end(), iCardID) != listExcept.end()) continue;
        if (auto* pGrade = grades.Find(card.CardGrade)) pGrade->push_back(iCardID);
    }
    return grades;
}

// ---- levels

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
    CheckLoadTable();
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
    CheckLoadTable();
    const StaticData::sd_CardUpgrade *pFirst = nullptr, *pOwn = nullptr;  // the first level-up that asks for cards
    for (const auto& row : UpgradePriceList) {
        if (row.CardGrade != eGrade) continue;
        if (!pFirst && row.UpgCondition > 0) pFirst = &row;
        if (!pOwn && row.CardLv == iLevel) pOwn = &row;
    }
    return pFirst && iLevel < pFirst->CardLv ? pFirst : pOwn;
}

int CardUpgradeTable::Get_MaxReaminExp(eCardGrade eGrade, int iLevel, int iExp) {
    CheckLoadTable();
    int iNeeded = 0;
    for (const auto& row : UpgradePriceList)
        if (row.CardGrade == eGrade && row.CardLv >= iLevel) iNeeded += row.UpgCondition;
    return iNeeded - iExp;
}

// ---- shards and boosts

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

void PlayerCardTable::SetCardDefaults(StaticData::sd_PlayerCard& card) {
    for (float* pStat :
         {&card.Power, &card.Contact, &card.RunSpeed, &card.Throwing, &card.Defend, &card.Control, &card.Stamina})
        if (*pStat == 0) *pStat = 100;
    CheckPitchSlot(card);
}
void PlayerCardTable::CheckPitchSlot(StaticData::sd_PlayerCard& card) {
    for (ePitchType eSlot : {card.PitchSlot1, card.PitchSlot2, card.PitchSlot3, card.PitchSlot4, card.PitchSlot5})
        if (eSlot != ePitchType::None) return;
    card.PitchSlot1 = ePitchType::FourSeam;
    card.PitchSlot2 = ePitchType::ChangeUp;
    card.PitchSlot3 = ePitchType::Slider;
    card.PitchSlot4 = ePitchType::Curve;
    card.PitchSlot5 = ePitchType::Fork;
    card.PitchSlot1Stat = card.PitchSlot2Stat = card.PitchSlot3Stat = card.PitchSlot4Stat = card.PitchSlot5Stat = 100;
}
