#include "Script/UI/Framework/CatchUp.h"

#include "Script/ClientGameData/ClientData_Shop.h"
#include "Script/ClientGameData/CustomPackage.h"
#include "Script/ClientGameData/EventMode.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/PlayersBaseInfo.h"
#include "Script/ClientGameData/UserInfo.h"
#include "Script/Framework/GameEvents.h"
#include "Script/Network/Messages/Account.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Network/Messages/Shop.h"
#include "Script/UI/Profile/Profile_Common.h"
#include "Script/UI/Quests/QuestUI.h"
#include "Script/UI/Ranked/VexorPlayerLvInfoUI.h"
#include "Script/UI/Shop/Purchases.h"

using namespace ClientGameData;
using namespace Tcp::Session::Game;

namespace {

void AskForShops() {
    if (Model<PlayersBaseInfo>().IsOpenShardShop()) {
        ServerInfo::C2S_Send(DailyShopGet(), {.apply = [](const DailyShopGetAck& answer) {
                                 Model<ClientData_Shop>().SetData_Daily(answer);
                             }});
        ServerInfo::C2S_Send(WeeklyShopGet(), {.apply = [](const WeeklyShopGetAck& answer) {
                                 Model<ClientData_Shop>().SetData_Weekly(answer);
                             }});
    }
    PurchaseShopRefresh request;
    request.freechest_refresh = request.slot_refresh = true;
    ServerInfo::C2S_Send(request, {.apply = [](const PurchaseShopRefreshAck& answer) {
                             if (answer.daily_shop_infos)
                                 GameDataManager::StoredAnswer().daily_shop_infos = answer.daily_shop_infos;
                         }});
}

void RefreshScreens() {
    Model<UserInfo>().Notify();
    EventManager::Instance().TriggerEvent(OnChangeProfileIcon());
    EventManager::Instance().TriggerEvent(OnUpdateScoreBall());
    const KXUIManager& screens = *KXUIManager::Instance();
    if (auto* profile = screens.GetUI<Profile_Common>()) profile->RefreshNickName();
    if (auto* quests = screens.GetUI<QuestUI>()) quests->Refresh_Immediate();
    if (auto* bar = screens.GetUI<PlayerLvInfoUI>()) bar->Refresh();
    if (auto* bar = screens.GetUI<VexorPlayerLvInfoUI>()) bar->Refresh();
}

Routine<> AskForRest() {
    co_await NextFrame();                   // a refusal may be about to end the session
    if (!ServerInfo::CanSend()) co_return;  // the next reconnection comes here again, and a login brings everything
    ServerInfo::Instance()->MayBeBehind = false;
    Model<CustomPackage>().RenewPackages();
    Model<EventMode>().RenewProgress();
    AskForShops();
    // Last, since the answers come in order.
    if (!co_await ServerInfo::Instance()->ReqRefresh({eRefresh::User, eRefresh::Quest, eRefresh::Appearance}))
        co_return;
    RefreshScreens();
    co_await Until([] { return !ServerInfo::Instance()->StartInApp; });  // the card that is being paid for stays
    if (ServerInfo::Instance()->m_ConnectAck) Purchases::OffersChanged();
}

void CatchUpAfterLostAnswers(ServerInfo& session) {
    session.OnCompleteReconect.Add({nullptr, "CatchUp", [&session](const ReconnectAck& /*answer*/) {
                                        if (session.MayBeBehind) CatchUp();
                                    }});
}

}  // namespace

void CatchUp() {
    ServerInfo& session = *ServerInfo::Instance();
    session.MayBeBehind = true;  // until it can ask
    session.Start(AskForRest());
}

SESSION_SETUP(CatchUpAfterLostAnswers)
