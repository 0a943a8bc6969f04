#pragma once
// The account record, and the expiry of the daily and the weekly shop.
#include "Script/ClientGameData/BaseData.h"
#include "Script/ClientGameData/ServerAlarm.h"
#include "Script/Records/Account.h"

namespace ClientGameData {

class UserInfo : public BaseData {
public:
    void SetData(ConnectAck& answer) override;

    PacketData::pd_UserInfo& Data() const;  // the session may replace the record: don't keep the reference

    void SetNickName(const std::string& nickName);
    void SetGrowthfundLevel(bool bought);
    void SetGrowthfundTrophy(bool bought);
    void SetWeeklyShopExpiry(DateTime expiredAt);

    // Called when the new day's offers have arrived.
    void AddHandler_ExpireDailyShop(Callback<> action) { m_dailyShopExpired.Add(std::move(action)); }
    // Called when the weekly list has been dropped.
    void AddHandler_ExpireWeeklyShop(Callback<> action) { m_weeklyShopExpired.Add(std::move(action)); }

private:
    void OnDailyShopExpired();
    Routine<> RenewDailyShop();
    void OnWeeklyShopExpired();

    ServerAlarm m_dailyExpiry, m_weeklyExpiry;
    RoutineHandle m_dailyRenewal;
    Event<> m_dailyShopExpired{this}, m_weeklyShopExpired{this};
};

}  // namespace ClientGameData
