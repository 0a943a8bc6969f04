#pragma once
// The account record, the expiry of the daily and the weekly shop, and the free chests and missions within the day.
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
    // A day has begun since the account was loaded. Its events, adverts and club boosts come with the next loading
    // only.
    bool IsOfYesterday() const { return m_isOfYesterday; }

    // Called when the new day's offers have arrived.
    void AddHandler_ExpireDailyShop(Callback<> action) { m_dailyShopExpired.Add(std::move(action)); }
    // Called when the weekly list has been dropped.
    void AddHandler_ExpireWeeklyShop(Callback<> action) { m_weeklyShopExpired.Add(std::move(action)); }

    // Called when the free chests and missions that have come due are in the stored answer.
    void AddHandler_FreeItems(Callback<> action) { m_freeItemsCame.Add(std::move(action)); }

private:
    void OnDailyShopExpired();
    Routine<> RenewDailyShop();
    void OnWeeklyShopExpired();
    void AwaitFreeItems();
    void OnFreeItemsDue();
    Routine<> FetchFreeItems();
    Routine<> FetchQuests();

    ServerAlarm m_dailyExpiry, m_weeklyExpiry, m_freeItemsDue;
    RoutineHandle m_dailyRenewal, m_freeItemsRenewal;
    DateTime m_loadedAt;
    bool m_isOfYesterday = false;
    Event<> m_dailyShopExpired{this}, m_weeklyShopExpired{this}, m_freeItemsCame{this};
};

}  // namespace ClientGameData
