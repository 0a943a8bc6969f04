#pragma once
// Every chest that the game hands out.
#include "Script/Data/Tables/KXBaseTable.h"
#include "Script/Data/Tables/Records/Chests.h"

class RewardBoxTable : public KXFileTable<RewardBoxTable> {
public:
    static constexpr int ClubLeagueBox_StartIDN = 30001;

    RewardBoxTable() : KXFileTable("ServerRewardChest") {}
    void Read(KXTableFile& file);

    // These three throw std::out_of_range for a chest that doesn't exist.
    const StaticData::sd_RewardChest& Get_RewardBoxInfo(eChestType chestType, int tier);
    const StaticData::sd_RewardChest& Get_RewardBoxInfo(int idn);
    const StaticData::sd_RewardChest& Get_ClubLeagueRewardBoxInfo(int leagueUIDN) {
        return Get_RewardBoxInfo(ClubLeagueBox_StartIDN - 1 + leagueUIDN);
    }

    std::vector<const StaticData::sd_RewardChest*> Get_RewardBoxInfoByTire(int tier);
    RowList<StaticData::sd_RewardChest> m_Data;

    // Not called by the game itself.
    int Get_EventPromotionChestCardCount(int tier, std::string_view chestType, eCardGrade grade);
};
