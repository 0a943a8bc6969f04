#include "Script/Network/Data/Rankings.h"

#include "engine/reflect/Describe.h"
#include "Script/Network/Data/Account.h"
#include "Script/Network/Messages/Login.h"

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

pd_WorldClassRankData::pd_WorldClassRankData(int64_t place, int32_t season,
                                             const Tcp::Session::Game::ConnectAck* login) {
    constexpr int32_t PointsAbovePlace = 7001;
    rank = place;
    season_idn = season;
    elo_point = static_cast<int32_t>(PointsAbovePlace - place);
    if (login && login->user_info) {
        account_idx = login->account_idx;
        nickname = login->user_info->NickName;
        equip_icon_idn = login->user_info->UseThumbIDN;
        equip_frame_idn = login->user_info->UseFrameIDN;
        equip_uniform_idn = login->user_info->UseUniformIDN;
        return;
    }
    account_idx = place + 1000;
    nickname = Format("테스터_{0}", place);
    equip_icon_idn = 10001;
    equip_frame_idn = 20001;
    equip_uniform_idn = 30;
}

}  // namespace PacketData
