#pragma once
// The shard shop's daily and weekly lists.
#include "Script/ClientGameData/BaseData.h"
#include "Script/Records/Shop.h"

namespace Tcp::Session::Game {
struct DailyShopGetAck;
struct WeeklyShopGetAck;
}  // namespace Tcp::Session::Game

namespace ClientGameData {

class ClientData_Shop : public BaseData {
public:
    using Item = std::shared_ptr<PacketData::pd_ShopRefreshWithDetails>;
    using Items = std::optional<std::vector<Item>>;  // none until loaded

    // Each also sets the time of the list's renewal in UserInfo.
    void SetData_Daily(const Tcp::Session::Game::DailyShopGetAck& answer);
    void SetData_Weekly(const Tcp::Session::Game::WeeklyShopGetAck& answer);
    // Loads the lists that are missing, then runs the action. A failed request ends it without the action.
    Routine<> ISetData(Callback<> onFinish = {});
    using BaseData::SetData;
    void SetData(Callback<> onFinish) { Start(ISetData(std::move(onFinish))); }

    Item Find_WeeklyItem(int shopItemIDN) const;
    void Update_DailyItem(const Item& item);  // replaces the listed one of the same id
    void Update_WeeklyItem(const Item& item);
    bool IsEnableGetDailyItem() const;

    Items DailyItems, WeeklyItems;

    // Not called by the game itself.
    Item Find_DailyItem(int shopItemIDN) const;  // or none
};

}  // namespace ClientGameData
