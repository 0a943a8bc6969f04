#include "Script/Records/SeasonPass.h"

#include "engine/reflect/Describe.h"

DESCRIBE(PacketData::pd_SeasonPassInfo)
DESCRIBE(PacketData::pd_SeasonPassData)
DESCRIBE(PacketData::pd_SeasonPassNewRewardInfo)
DESCRIBE(PacketData::pd_SeasonPassBonusRewardInfo)
DESCRIBE(PacketData::pd_SeasonPassBounsRewardDetailInfo)
DESCRIBE(PacketData::pd_TrophyBoostInfo)
DESCRIBE(PacketData::pd_TrophyBoostDetailInfo)
DESCRIBE(PacketData::pd_TrophyBoostData)

namespace PacketData {

eSeasonPassRewardType pd_SeasonPassNewRewardInfo::RewardType() const {
    if (IsBonusReward) return eSeasonPassRewardType::Bonus;
    if (IsNeedPlatinumPass) return eSeasonPassRewardType::Platinum;
    return IsNeedGoldenPass ? eSeasonPassRewardType::Golden : eSeasonPassRewardType::Default;
}

pd_TrophyBoostDetailInfo::pd_TrophyBoostDetailInfo(const std::vector<int32_t>& three) {
    if (three.size() == 3) Set(three[0], three[1], three[2]);
}

void pd_TrophyBoostDetailInfo::Set(int32_t league, int32_t reward, int32_t effect) {
    LeagueIDN = league;
    TrophyBoostReward = reward;
    PlayTrophyBoostEffect = effect;
}

}  // namespace PacketData
