#include "Script/Records/Rankings.h"

#include "Script/Records/Account.h"
#include "engine/reflect/Describe.h"

DESCRIBE(PacketData::pd_VexorLeague)
DESCRIBE(PacketData::pd_VexorLeagueBenchSlot)
DESCRIBE(PacketData::pd_VexorLeagueRankingData)
DESCRIBE(PacketData::pd_WorldClassPrevData)
DESCRIBE(PacketData::pd_WorldClassRankData)
DESCRIBE(PacketData::pd_WorldClassRankingData)
DESCRIBE(PacketData::pd_WorldClassSeasonRankData)
DESCRIBE(PacketData::pd_WorldClassRewardResult)
DESCRIBE(PacketData::pd_WorldClassRankingCache)

namespace PacketData {

pd_WorldClassRankData::pd_WorldClassRankData(int64_t place, int32_t season, int64_t account, const pd_UserInfo* user) {
    constexpr int32_t PointsAbovePlace = 7001;
    rank = place;
    season_idn = season;
    elo_point = static_cast<int32_t>(PointsAbovePlace - place);
    if (user) {
        account_idx = account;
        nickname = user->NickName;
        equip_icon_idn = user->UseThumbIDN;
        equip_frame_idn = user->UseFrameIDN;
        equip_uniform_idn = user->UseUniformIDN;
        return;
    }
    account_idx = place + 1000;
    nickname = Format("테스터_{0}", place);
    equip_icon_idn = 10001;
    equip_frame_idn = 20001;
    equip_uniform_idn = 30;
}

}  // namespace PacketData
