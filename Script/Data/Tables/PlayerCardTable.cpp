#include "Script/Data/Tables/PlayerCardTable.h"

#include "Script/Framework/KXUtil.h"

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

const PlayerCardTable::Cards& PlayerCardTable::Get_PlayerCardDic_byKFS() { return *m_Data; }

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
