#include "Script/Data/Tables/Records/Chests.h"

#include "engine/reflect/Describe.h"

DESCRIBE(StaticData::sd_RewardChest)
DESCRIBE(StaticData::sd_QuestCreate)
DESCRIBE(StaticData::sd_QuestReplace)
DESCRIBE(StaticData::sd_Achievement)
DESCRIBE(StaticData::sd_TrophyReward)
DESCRIBE(StaticData::sd_TrophyRewardSet)
DESCRIBE(StaticData::sd_AttendanceRewardInfo)
DESCRIBE(StaticData::sd_OutGameAdsReward)
DESCRIBE(StaticData::sd_ChestCycle)
DESCRIBE(StaticData::sd_ChestPoint)
DESCRIBE(StaticData::sd_KFSDefaultData)
DESCRIBE(StaticData::sd_QuestReward)
DESCRIBE(StaticData::sd_ShopInfoData)

namespace StaticData {

int32_t sd_RewardChest::GetRate(eCardGrade grade) const {
    switch (grade) {
    case eCardGrade::Common: return CommonPer;
    case eCardGrade::Rare: return RarePer;
    case eCardGrade::Epic: return EpicPer;
    case eCardGrade::Legendary: return LegendaryPer;
    default: return 0;
    }
}

int32_t sd_RewardChest::GetAcquireCardCount(eCardGrade grade, bool fixed) const {
    if (fixed && GetRate(grade) != Certain) return 0;
    switch (grade) {
    case eCardGrade::Common: return CommonCount;
    case eCardGrade::Rare: return RareCount;
    case eCardGrade::Epic: return EpicCount;
    case eCardGrade::Legendary: return LegendaryCount;
    default: return 0;
    }
}

int32_t sd_RewardChest::GetCardCount_FixedPlayer(eCardGrade grade) const {
    std::string counts = Replace(Replace(PlayerCount, "[", ""), "]", "");
    std::vector<std::string_view> parts = Split(counts, ',');
    size_t place = static_cast<size_t>(grade) - 1;
    return place < parts.size() ? static_cast<int32_t>(ReadInt(parts[place]).value_or(0)) : 0;
}

}  // namespace StaticData
