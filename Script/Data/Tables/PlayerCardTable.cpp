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
    float numbers[4] = {};
    size_t count = 0;
    const std::string& text = card.NameTextureUV;
    for (size_t i = 0; i < text.size() && count < 4;) {
        if (text[i] < '0' || text[i] > '9') {
            ++i;
            continue;
        }
        for (; i < text.size() && text[i] >= '0' && text[i] <= '9'; ++i)
            numbers[count] = numbers[count] * 10 + static_cast<float>(text[i] - '0');
        ++count;
    }
    card.NameUV = {numbers[0], numbers[1], numbers[2], numbers[3]};
}

const StaticData::sd_PlayerCard* PlayerCardTable::Get_BasePlayerCardData(int cardID) {
    const auto* card = Get_PlayerCardDic_byKFS().Find(cardID);
    if (!card) KXUtil::LogError("존재하지 않는 카드 ID 입니다. (CardID : {0})", cardID);
    return card;
}

const PlayerCardTable::Cards& PlayerCardTable::Get_PlayerCardDic_byKFS() { return *m_Data; }

std::vector<const StaticData::sd_PlayerCard*> PlayerCardTable::Get_EnableCardList() const {
    std::vector<const StaticData::sd_PlayerCard*> list;
    for (const auto& [cardID, card] : m_Data)
        if (card.Visible) list.push_back(&card);
    return list;
}

OrderedMap<eCardGrade, std::vector<int>> PlayerCardTable::Get_CardListByLeague(int league,
                                                                               std::span<const int> excluded) const {
    OrderedMap<eCardGrade, std::vector<int>> grades{
        {eCardGrade::Common, {}}, {eCardGrade::Rare, {}}, {eCardGrade::Epic, {}}, {eCardGrade::Legendary, {}}};
    for (const auto& [cardID, card] : m_Data) {
        if (card.UnlockLeague == 0 || card.UnlockLeague > league || !card.Visible) continue;
        if (std::find(excluded.begin(), excluded.end(), cardID) != excluded.end()) continue;
        if (auto* grade = grades.Find(card.CardGrade)) grade->push_back(cardID);
    }
    return grades;
}

void PlayerCardTable::SetCardDefaults(StaticData::sd_PlayerCard& card) {
    for (float* stat :
         {&card.Power, &card.Contact, &card.RunSpeed, &card.Throwing, &card.Defend, &card.Control, &card.Stamina})
        if (*stat == 0) *stat = 100;
    CheckPitchSlot(card);
}

void PlayerCardTable::CheckPitchSlot(StaticData::sd_PlayerCard& card) {
    for (ePitchType slot : {card.PitchSlot1, card.PitchSlot2, card.PitchSlot3, card.PitchSlot4, card.PitchSlot5})
        if (slot != ePitchType::None) return;
    card.PitchSlot1 = ePitchType::FourSeam;
    card.PitchSlot2 = ePitchType::ChangeUp;
    card.PitchSlot3 = ePitchType::Slider;
    card.PitchSlot4 = ePitchType::Curve;
    card.PitchSlot5 = ePitchType::Fork;
    card.PitchSlot1Stat = card.PitchSlot2Stat = card.PitchSlot3Stat = card.PitchSlot4Stat = card.PitchSlot5Stat = 100;
}
