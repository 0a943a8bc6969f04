#include "tests/Script/UI/Shop/Shopper.h"

#include "Script/App/SampleAccount.h"
#include "Script/ClientGameData/EventPromotion.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/Goods.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Records/ServerTime.h"
#include "Script/UI/Banners/ShopBanner.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Lobby/Lobby.h"
#include "Script/UI/Lobby/LobbyEntry.h"
#include "Script/UI/Money/GoodsInfoController.h"
#include "Script/UI/Money/MoneyUI.h"
#include "Script/UI/Money/PlayerLvInfoUI.h"
#include "Script/UI/Platform/TestStoreSheet.h"
#include "Script/UI/Shop/PackageFace.h"
#include "Script/UI/Shop/Purchases.h"
#include "Script/UI/Shop/Shop_BuyPopup.h"
#include "Script/UI/Shop/Shop_Card.h"
#include "engine/net/MemoryNetwork.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "engine/ui/Touches.h"
#include "server/GameServer.h"
#include "server/MemoryServer.h"
#include "server/Transaction.h"

using namespace ClientGameData;

namespace {

// The button that takes a presentation a step further, or none while it takes no touches.
const SceneObject* WayOn(const BaseUI& screen) {
    for (const std::string_view name : {"Keep", "Confirm", "Next"})
        for (const TouchBox* box : screen.Object().AllDown<TouchBox>())
            if (box->Object().name == name && TestLobby::Reach(box->Object())) return &box->Object();
    return nullptr;
}

}  // namespace

Shopper::Shopper(std::optional<DateTime> day, const Change& change) {
    if (day) ChangeSampleAccount(day);  // the first login of a season leaves out the season's chest
    ChangeSampleAccount({}, [&](Server::Call& call) {
        call.account.goods.Set(eGoodsType::GOLD, Gold);
        call.account.goods.Set(eGoodsType::GEM, Gems);
        if (change) change(call);
    });
    KXUIManager::Instance()->OpenUI<MoneyUI>()->Show(true);
    KXUIManager::Instance()->OpenUI<PlayerLvInfoUI>();
    Open<Lobby>();
    ShopBanner::Current()->Set();
    LobbyEntry::Current().mState = LobbyEntry::eState::DoneCheckPopup;
    Steps(SettleFrames);
}

Server::Account Shopper::Stored() {
    return SampleServer().Game().Store().Load(ServerInfo::Instance()->AccountIdx).value();
}

void Shopper::Edit(const Change& change) {
    const int64_t accountIdx = ServerInfo::Instance()->AccountIdx;
    SampleServer().Game().Transact([&](Server::Transaction& work) { change(*work.Open(accountIdx)); });
}

void Shopper::Pass(TimeSpan span) {
    SampleServer().Pass(span);
    ServerClock::Instance().Fix(SampleServer().Time());
}

MemoryHost& Shopper::Network() { return dynamic_cast<MemoryHost&>(TheTransport()); }

void Shopper::CutConnection() {
    errorsWanted = true;
    Network().Cut();
}

// ---- ways

void Shopper::PressInLobby(std::string_view name) { Press(*Screen<Lobby>(), name); }

Shop& Shopper::EnterShop() {
    if (!Shows<Shop>()) PressInLobby("Shop");
    return Await<Shop>();
}

Shop_Card& Shopper::Card(Shop::Section section, size_t index) { return *EnterShop().CardsOf(section).at(index); }

PackageFace& Shopper::Package(std::string_view namePart) {
    for (const SceneObject* card : EnterShop().m_GridPackage->Items())
        if (card->name.find(namePart) != std::string::npos) return *card->Get<PackageFace>();
    throw std::runtime_error(Format("The shelf has no {0}", namePart));
}

void Shopper::TapBanner(std::string_view name) {
    for (const auto& banner : ShopBanner::Current()->Shown())
        if (banner->Object().name.starts_with(name)) return Press(*banner);
    throw std::runtime_error(Format("The lobby has no {0}", name));
}

// ---- paying

void Shopper::Pay(const MenuButton& button) {
    shownPrice = Replace(button.caption->Text(), "\u00A0", " ");
    Press(button);
}

void Shopper::PayInStore(const MenuButton& button) {
    Pay(button);
    const TestStoreSheet& sheet = Await<TestStoreSheet>();
    EXPECT_EQ(sheet.price->Text(), button.caption->Text());
    Press(sheet, "Main");
}

void Shopper::PayInPopup() {
    const MenuButton& buy = *Await<Shop_BuyPopup>().m_buy;
    buy.caption->Text().ends_with("TEST") ? PayInStore(buy) : Pay(buy);
}

void Shopper::Finish() {
    constexpr int MostTaps = 300;
    EXPECT_TRUE(Until([] { return !Purchases::IsBusy(); }));
    for (int taps = 0; taps < MostTaps; ++taps) {
        const std::vector<BaseUI*> above = KXUIManager::Instance()->GetModelessUI();
        if (above.empty() && !MoneyUI::Find()->IsPlaying() && KXUIManager::Instance()->IsActiveInput()) return;
        const SceneObject* onward = above.empty() ? nullptr : WayOn(*above.front());
        onward ? Press(*onward) : Steps(SettleFrames);
    }
    ADD_FAILURE() << "The presentation doesn't end";
}

// ---- checks

std::string Shopper::Message() {
    const auto& shown = PopupManager::Instance()->m_pShown;
    return shown ? shown->strMsg : "";
}

void Shopper::ExpectAgreement() {
    const Server::Account stored = Stored();
    const ConnectAck& account = GameDataManager::StoredAnswer();
    for (const eGoodsType goods : {eGoodsType::GOLD, eGoodsType::GEM, eGoodsType::SHARD}) {
        SCOPED_TRACE(NameOf(goods));
        EXPECT_EQ(Model<Goods>().GetGoodsValue(goods), stored.goods.Get(goods));
        const GoodsInfoController& display = MoneyUI::Find()->Display(goods);
        if (display.Active()) EXPECT_EQ(display.DisplayGoods(), stored.goods.Get(goods));
    }
    for (const auto& [token, count] : {std::pair(eEventTokenType::Normal, stored.events.tokens.normal_value),
                                       std::pair(eEventTokenType::Rare, stored.events.tokens.rare_value)}) {
        const EventPromotion& event = Model<EventPromotion>();
        const GoodsInfoController& display = MoneyUI::Find()->Display(token);
        if (event.IsActive()) EXPECT_EQ(event.Get_PromotionGoods(token), count);
        if (display.Active()) EXPECT_EQ(display.DisplayGoods(), count);
    }
    ExpectCards(stored);
    EXPECT_EQ(account.appearance_info.size(), stored.looks.size());
    EXPECT_EQ(account.emoji_info->emoji_idns, stored.emojis.emoji_idns);
    EXPECT_EQ(Model<SeasonInfo>().IsGoldenPass(), stored.pass.is_goldenpass);
    EXPECT_EQ(Model<SeasonInfo>().IsPlatinumPass(), stored.pass.is_platinumpass);
}
