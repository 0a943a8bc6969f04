#include "Script/ClientGameData/ClientData_Shop.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/UserInfo.h"
#include "Script/Network/Messages/Shop.h"
#include "Script/Session/ServerInfo.h"

namespace ClientGameData {

using namespace Tcp::Session::Game;

namespace {

ClientData_Shop::Item Find(const ClientData_Shop::Items& items, int shopItemIDN) {
    return items ? FindRecord(*items, &pd_ShopRefreshData::ShopItemIDN, shopItemIDN) : nullptr;
}

void Update(ClientData_Shop::Items& items, const ClientData_Shop::Item& item) {
    if (items && item) std::ranges::replace(*items, Find(items, item->ShopItemIDN), item);
}

}  // namespace

void ClientData_Shop::SetData_Daily(const DailyShopGetAck& answer) {
    DailyItems = answer.daily_shop_infos;
    Model<UserInfo>().Data().DailyShopExpiredAt = answer.next_daily_shop_refresh_date;
}

void ClientData_Shop::SetData_Weekly(const WeeklyShopGetAck& answer) {
    WeeklyItems = answer.weekly_shop_infos;
    Model<UserInfo>().SetWeeklyShopExpiry(answer.next_weekly_shop_refresh_date);
}

Routine<> ClientData_Shop::ISetData(Callback<> onFinish) {
    if (!WeeklyItems) {
        const auto weekly = co_await ServerInfo::IC2S_Send(WeeklyShopGet());
        if (!weekly) co_return;
        SetData_Weekly(*weekly);
    }
    if (!DailyItems) {
        const auto daily = co_await ServerInfo::IC2S_Send(DailyShopGet());
        if (!daily) co_return;
        SetData_Daily(*daily);
    }
    onFinish();
}

ClientData_Shop::Item ClientData_Shop::Find_DailyItem(int shopItemIDN) const { return Find(DailyItems, shopItemIDN); }
ClientData_Shop::Item ClientData_Shop::Find_WeeklyItem(int shopItemIDN) const { return Find(WeeklyItems, shopItemIDN); }
void ClientData_Shop::Update_DailyItem(const Item& item) { Update(DailyItems, item); }
void ClientData_Shop::Update_WeeklyItem(const Item& item) { Update(WeeklyItems, item); }

bool ClientData_Shop::IsEnableGetDailyItem() const {
    return DailyItems && std::ranges::any_of(*DailyItems, [](const Item& item) { return item->AvailableQuantity > 0; });
}

}  // namespace ClientGameData
