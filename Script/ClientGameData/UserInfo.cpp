#include "Script/ClientGameData/UserInfo.h"

#include "Script/Framework/Single.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Records/LoginRecord.h"

namespace ClientGameData {

PacketData::pd_UserInfo& UserInfo::Data() const { return Require(Login().user_info); }

void UserInfo::SetNickName(const std::string& nickName) {
    Data().NickName = nickName;
    Data().bSetNickname = true;
    Single::Login()->MyTeamName = nickName;
    Notify();
}

void UserInfo::SetGrowthfundLevel(bool bought) {
    Data().GrowthfundLv = bought;
    Notify();
}

void UserInfo::SetGrowthfundTrophy(bool bought) {
    Data().GrowthfundTrophy = bought;
    Notify();
}

}  // namespace ClientGameData
