// Lets the session and the models open the shop's screens and keep them current.
#include "Script/ClientGameData/ModelEvents.h"
#include "Script/Network/Messages/Account.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Records/Packages.h"
#include "Script/UI/Lobby/LobbyUISet.h"
#include "Script/UI/Shop/Purchases.h"
#include "Script/UI/Shop/Shop.h"
#include "Script/UI/Shop/Shop_BuyChoicePass.h"

namespace {

void OnPackagesOpened(const Tcp::Session::Game::S2C_Notify& /*notice*/) {
    Purchases::OffersChanged();
    if (KXUIManager::Instance()->GetUI<Shop>()) Shop::OpenShopUI(Shop::MoveTarget::Reset);
    if (LobbyUISet* lobby = LobbyUISet::InFront()) lobby->Set_AlarmUI();
}

// The session doesn't take the character package over, though it may have been bought as the connection broke.
void DropSoldCharacterPackage(const Tcp::Session::Game::ReconnectAck& answer) {
    if (!answer.character_package || answer.character_package->is_purchased)
        ServerInfo::Instance()->m_ConnectAck->character_package = nullptr;
}

void ConnectShop(ServerInfo& session) {
    session.ports.OpenShop = [](eGoodsType lacking) {
        KXUIManager::Instance()->ClearModeless();  // the shop would open below them
        Shop::OpenShopUI(lacking == eGoodsType::SHARD ? Shop::MoveTarget::Shard : Shop::MoveTarget::Goods);
    };
    session.Subscribe(OnPackagesOpened);
    session.OnCompleteReconect.Add({nullptr, "DropSoldCharacterPackage", DropSoldCharacterPackage});
    EventManager& events = EventManager::Instance();
    events.AddHandler<OnOffersChanged>(
        {nullptr, "RefreshShop", [](const OnOffersChanged& /*event*/) { Shop::RefreshShop(true); }});
    events.AddHandler<OnOpenShopBuyChoice>({nullptr, "OpenShopBuyChoice", [](const OnOpenShopBuyChoice& event) {
                                                event.popup = KXUIManager::Instance()->OpenUI<Shop_BuyChoicePass>();
                                            }});
}

}  // namespace

SESSION_SETUP(ConnectShop)
