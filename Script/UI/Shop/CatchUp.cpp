#include "Script/UI/Shop/CatchUp.h"

#include "Script/ClientGameData/ClientData_Shop.h"
#include "Script/ClientGameData/CustomPackage.h"
#include "Script/ClientGameData/EventMode.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/PlayersBaseInfo.h"
#include "Script/ClientGameData/UserInfo.h"
#include "Script/Network/Messages/Account.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Network/Messages/Shop.h"
#include "Script/Platform/Bridge/TimeLimit.h"
#include "Script/UI/Shop/Purchases.h"

using namespace ClientGameData;
using namespace Tcp::Session::Game;

namespace {

void RenewFundsAndEmojis() {
    Refresh request;
    for (const eRefresh kind : {eRefresh::User, eRefresh::Appearance})
        request.info.emplace_back(std::make_shared<pd_RefreaschInfo>())->type = kind;
    const auto apply = [](const RefreshAck& answer) {
        if (!answer.user_info || !answer.emoji_info) return;
        Model<UserInfo>().SetGrowthfundLevel(answer.user_info->GrowthfundLv);
        Model<UserInfo>().SetGrowthfundTrophy(answer.user_info->GrowthfundTrophy);
        Require(GameDataManager::StoredAnswer().emoji_info).emoji_idns = answer.emoji_info->emoji_idns;
    };
    ServerInfo::C2S_Send(request, {.apply = apply});
}

void RenewShardShop() {
    if (!Model<PlayersBaseInfo>().IsOpenShardShop()) return;
    ServerInfo::C2S_Send(DailyShopGet(), {.apply = [](const DailyShopGetAck& answer) {
                             Model<ClientData_Shop>().SetData_Daily(answer);
                         }});
    ServerInfo::C2S_Send(WeeklyShopGet(), {.apply = [](const WeeklyShopGetAck& answer) {
                             Model<ClientData_Shop>().SetData_Weekly(answer);
                         }});
}

void RenewDailyShopAndShowAll() {
    PurchaseShopRefresh request;
    request.freechest_refresh = request.slot_refresh = true;
    const auto apply = [](const PurchaseShopRefreshAck& answer) {
        if (answer.daily_shop_infos) GameDataManager::StoredAnswer().daily_shop_infos = answer.daily_shop_infos;
        Purchases::OffersChanged();
    };
    ServerInfo::C2S_Send(request, {.apply = apply});
}

Routine<> CatchUp() {
    constexpr double ConnectionLimitSeconds = 120;
    const auto login = ServerInfo::Instance()->m_ConnectAck;
    co_await NextFrame();  // a refusal may be about to end the session
    if (!co_await Platform::Within(ConnectionLimitSeconds, ServerInfo::CanSend)) co_return;
    if (!login || login != ServerInfo::Instance()->m_ConnectAck) co_return;  // a new login has brought everything
    Model<CustomPackage>().RenewPackages();
    Model<EventMode>().RenewProgress();
    RenewFundsAndEmojis();
    RenewShardShop();
    RenewDailyShopAndShowAll();  // last, since the answers come in order
}

}  // namespace

void CatchUpOnOffers() { ServerInfo::Instance()->Start(CatchUp()); }
