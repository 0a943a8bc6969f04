#pragma once
// The account record, and the expiry of the daily and the weekly shop.
#include "Script/ClientGameData/BaseData.h"
#include "Script/ClientGameData/ServerAlarm.h"
#include "Script/Records/Account.h"

namespace ClientGameData {

class UserInfo : public BaseData {
public:
    PacketData::pd_UserInfo& Data() const;  // the session may replace the record: don't keep the reference

    void SetNickName(const std::string& nickName);
    void SetGrowthfundLevel(bool bought);
    void SetGrowthfundTrophy(bool bought);
};

}  // namespace ClientGameData
