#include "Script/Data/Tables/RewardBoxTable.h"

void RewardBoxTable::Read(KXTableFile& file) { m_Data = file.Rows<StaticData::sd_RewardChest>(); }

const StaticData::sd_RewardChest& RewardBoxTable::Get_RewardBoxInfo(eChestType _chestType, int _tier) {
    const std::string strType = NameOf(_chestType);
    for (const auto* pChest : Get_RewardBoxInfoByTire(_tier))
        if (pChest->ChestType == strType) return *pChest;
    throw std::out_of_range(
        Format("RewardBoxTable.Get_RewardBoxInfo can't find reward box : {0}, {1}", strType, _tier));
}

const StaticData::sd_RewardChest& RewardBoxTable::Get_RewardBoxInfo(int _idn) {
    if (const auto* pChest = FindRow(m_Data, &StaticData::sd_RewardChest::ChestIDN, _idn)) return *pChest;
    throw std::out_of_range(Format("RewardBoxTable.Get_RewardBoxInfo can't find reward box : {0}", _idn));
}

std::vector<const StaticData::sd_RewardChest*> RewardBoxTable::Get_RewardBoxInfoByTire(int _tier) {
    std::vector<const StaticData::sd_RewardChest*> list;
    for (const auto& chest : m_Data)
        if (chest.ConditionLeague == _tier && !chest.FixedReward) list.push_back(&chest);
    return list;
}

int RewardBoxTable::Get_EventPromotionChestCardCount(int _tire, std::string_view chestType, eCardGrade grade) {
    for (const auto* pChest : Get_RewardBoxInfoByTire(_tire))
        if (pChest->ChestType == chestType) return pChest->GetCardCount_FixedPlayer(grade);
    return 0;
}
