#include "Script/ClientGameData/UserInfo.h"

#include <utility>

#include "Script/ClientGameData/ClientData_Shop.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/PlayersBaseInfo.h"
#include "Script/ClientGameData/Requests.h"
#include "Script/ClientGameData/ShopPromotion.h"
#include "Script/Framework/Single.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Network/Messages/Rewards.h"
#include "Script/Network/Messages/Shop.h"
#include "Script/Records/LoginRecord.h"
#include "Script/Records/ServerTime.h"

namespace ClientGameData {

using namespace Tcp::Session::Game;

namespace {
constexpr TimeSpan ShortestPause = TimeSpan::Seconds(10);     // in case the server names a time that has passed
constexpr TimeSpan PauseAfterRefusal = TimeSpan::Minutes(5);  // the player is told of each refusal
}  // namespace

void UserInfo::SetData(ConnectAck& /*answer*/) {
    m_dailyRenewal.Stop();
    m_loadedAt = ServerTime();
    m_isOfYesterday = false;
    m_dailyExpiry.Set(Data().DailyShopExpiredAt, Call<&UserInfo::OnDailyShopExpired>(this));
    SetWeeklyShopExpiry(Data().WeeklyShopExpiredAt);
    m_freeItemsRenewal.Stop();
    AwaitFreeItems();
}

pd_UserInfo& UserInfo::Data() const { return Require(Login().user_info); }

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

// ---- the shops

void UserInfo::OnDailyShopExpired() { m_dailyRenewal = Start(RenewDailyShop()); }

// During a match the session is closed. A request that falls into it, or is lost with the connection, is made after the
// reconnection, which fills the model anew.
Routine<> UserInfo::RenewDailyShop() {
    const bool isOfYesterday = m_loadedAt < Data().DailyShopExpiredAt;  // the record may be replaced meanwhile
    co_await Until(ServerInfo::CanSend);
    PurchaseShopRefresh request;
    request.slot_refresh = true;
    const auto renewed = co_await AskQuietly(request);
    if (!renewed)
        co_return m_dailyExpiry.Set(ServerTime() + PauseAfterRefusal, Call<&UserInfo::OnDailyShopExpired>(this));

    m_isOfYesterday = isOfYesterday;
    Data().DailyShopExpiredAt = renewed->slot_refresh_at;
    pd_DailyShopInfo& shop = Require(Login().daily_shop_infos);
    shop.slot_info = Require(renewed->daily_shop_infos).slot_info;
    shop.emoji_uniform_data = renewed->daily_shop_infos->emoji_uniform_data;
    if (Model<PlayersBaseInfo>().IsOpenShardShop())
        if (const auto items = co_await AskQuietly(DailyShopGet())) Model<ClientData_Shop>().SetData_Daily(*items);
    // The day's first swap of a quest is free, and quests can be bought again.
    co_await FetchQuests();

    m_dailyExpiry.Set(std::max(Data().DailyShopExpiredAt, ServerTime() + ShortestPause),
                      Call<&UserInfo::OnDailyShopExpired>(this));
    Model<ShopPromotion>().Req_ShopInfo(false);  // sales begin and end with a day, too
    m_dailyShopExpired.Raise();
}

Routine<> UserInfo::FetchQuests() {
    const auto answer = co_await AskQuietly(QuestInfoReload());
    if (!answer || !answer->quest_data) co_return;
    Login().quest_info = answer->quest_data;
    Login().questslot_add_at = answer->questslot_add_at;
}

void UserInfo::SetWeeklyShopExpiry(DateTime expiredAt) {
    Data().WeeklyShopExpiredAt = expiredAt;
    m_weeklyExpiry.Set(expiredAt, Call<&UserInfo::OnWeeklyShopExpired>(this));
}

void UserInfo::OnWeeklyShopExpired() {
    // Who has no shard shop holds no list. A reconnection would else report the same end anew, and close the shop.
    if (std::exchange(Model<ClientData_Shop>().WeeklyItems, std::nullopt)) m_weeklyShopExpired.Raise();
}

// ---- what is free

void UserInfo::AwaitFreeItems() {
    m_freeItemsDue.Cancel();
    const auto await = [this](DateTime time) {
        if (time != DateTime())
            m_freeItemsDue.SetIfEarlier(std::max(time, ServerTime() + ShortestPause),
                                        Call<&UserInfo::OnFreeItemsDue>(this));
    };
    await(Login().questslot_add_at);
    if (const auto& shop = Login().daily_shop_infos; shop && shop->free_chest_data)
        await(shop->free_chest_data->next_refresh_time);
}

void UserInfo::OnFreeItemsDue() { m_freeItemsRenewal = Start(FetchFreeItems()); }

Routine<> UserInfo::FetchFreeItems() {
    co_await Until(ServerInfo::CanSend);
    PurchaseShopRefresh request;
    request.freechest_refresh = true;
    const auto chests = co_await AskQuietly(request);
    if (!chests || !chests->daily_shop_infos)
        co_return m_freeItemsDue.Set(ServerTime() + PauseAfterRefusal, Call<&UserInfo::OnFreeItemsDue>(this));
    Require(Login().daily_shop_infos).free_chest_data = chests->daily_shop_infos->free_chest_data;
    co_await FetchQuests();
    AwaitFreeItems();
    m_freeItemsCame.Raise();
}

}  // namespace ClientGameData
