#include "Script/Data/Tables/RewardBoxTable.h"

void RewardBoxTable::Read(KXTableFile& file) { m_Data = file.Rows<StaticData::sd_RewardChest>(); }

const StaticData::sd_RewardChest& RewardBoxTable::Get_RewardBoxInfo(eChestType chestType, int tier) {
    const std::string type = NameOf(chestType);
    for (const auto* chest : Get_RewardBoxInfoByTire(tier))
        if (chest->ChestType == type) return *chest;
    throw std::out_of_range(Format("RewardBoxTable.Get_RewardBoxInfo can't find reward box : {0}, {1}", type, tier));
}

const StaticData::sd_RewardChest& RewardBoxTable::Get_RewardBoxInfo(int idn) {
    if (const auto* chest = FindRow(m_Data, &StaticData::sd_RewardChest::ChestIDN, idn)) return *chest;
    throw std::out_of_range(Format("RewardBoxTable.Get_RewardBoxInfo can't find reward box : {0}", idn));
}

std::vector<const StaticData::sd_RewardChest*> RewardBoxTable::Get_RewardBoxInfoByTire(int tier) {
    std::vector<const StaticData::sd_RewardChest*> list;
    for (const auto& chest : m_Data)
        if (chest.ConditionLeague == tier && !chest.FixedReward) list.push_back(&chest);
    return list;
}

int RewardBoxTable::Get_EventPromotionChestCardCount(int tier, std::string_view chestType, eCardGrade grade) {
    for (const auto* chest : Get_RewardBoxInfoByTire(tier))
        if (chest->ChestType == chestType) return chest->GetCardCount_FixedPlayer(grade);
    return 0;
}
