// The ways in which a purchase fails. Each ends with a clear message and a shop that can be used again; nothing is paid
// without its goods, and nothing is granted twice.
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Platform/StandIns/Faults.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Notices/PopupCS.h"
#include "Script/UI/Options/PopupDeleteAccount.h"
#include "Script/UI/Platform/TestAdvertSheet.h"
#include "Script/UI/Platform/TestStoreSheet.h"
#include "Script/UI/Shop/PackageFace.h"
#include "Script/UI/Shop/Shop_BuyPopup.h"
#include "Script/UI/Shop/Shop_Card.h"
#include "engine/net/MemoryNetwork.h"
#include "engine/ui/Ui.h"
#include "tests/Script/UI/Shop/Shopper.h"

namespace {

using enum Shop::Section;
using enum eGoodsType;

constexpr int GemPack = 650, GoldPack = 1000, GoldPackPrice = 60;  // the gems with the bonus of the sample day's sale

struct Failure {
    std::string_view name;
    void (*prepare)(Server::Call&) = nullptr;
    void (*provoke)(Shopper&);
    std::string_view message;  // the key of the text that the player reads; empty: none
    void (*recover)(Shopper&) = nullptr;
    int gems = 0, gold = 0;  // what the account has gained in the end
};
void PrintTo(const Failure& failure, std::ostream* out) { *out << failure.name; }

const MenuButton& OpenPopup(Shopper& shopper, Shop::Section section, size_t index) {
    shopper.Press(*shopper.Card(section, index).m_buy);
    return *shopper.Await<Shop_BuyPopup>().m_buy;
}

TestStoreSheet& GoToStore(Shopper& shopper, const MenuButton& buy) {
    shopper.Press(buy);
    return shopper.Await<TestStoreSheet>();
}
TestStoreSheet& GoToStoreForGems(Shopper& shopper) { return GoToStore(shopper, OpenPopup(shopper, Gems, 1)); }

void Confirm(Shopper& shopper) { shopper.Press(*PopupManager::Instance(), "Main"); }
void RaiseLevel(Server::Call& call) { call.account.user.UserLevel = 8; }
void SellPackages(Server::Call& call) {
    for (auto& package : call.account.offers.packages) package.is_purchased = true;
}

// What the next entry to the lobby does.
void Redeliver(Shopper& shopper) {
    const RoutineHandle retry = Run(LumoSDKObject::Instance()->Retry_Purcahse_Item());
    for (int turn = 0; turn < 100 && retry.Running(); ++turn) {
        for (BaseUI* screen : TheUi().Top().AllDown<BaseUI>())
            if (auto* notice = dynamic_cast<NoticeUI*>(screen)) shopper.Press(*notice->main);
        shopper.Steps(Shopper::SettleFrames);
    }
    EXPECT_FALSE(retry.Running());
}

// clang-format off
const Failure Failures[] = {
    {.name = "TooFewGems", .prepare = [](Server::Call& call) { call.account.goods.Set(GEM, GoldPackPrice - 1); },
     .provoke = [](Shopper& s) { s.Press(OpenPopup(s, Gold, 0)); }, .message = "Common_Popup_Type2_EnoughGoods",
     .recover = [](Shopper& s) {
         Confirm(s);
         EXPECT_FALSE(Shopper::Shows<Shop_BuyPopup>());
         EXPECT_TRUE(s.Card(Gems, 5).m_picture->Visible());
     }},
    {.name = "PaymentCancelled", .provoke = [](Shopper& s) { s.Press(GoToStoreForGems(s), "Other"); },
     .message = "Purchase_NE_USER_CANCEL"},
    {.name = "AdvertSkipped", .prepare = [](Server::Call& call) {
         call.account.cards.front().level = 13;
         call.account.shop.boughtToday.Set(31, 1);
     },
     .provoke = [](Shopper& s) {
         s.Press(*s.Card(Shards, 0).m_buy);
         s.Press(s.Await<TestAdvertSheet>(), "Other");
     }, .message = ""},
    {.name = "DoubleTap",
     .provoke = [](Shopper& s) {
         OpenPopup(s, Gold, 0);
         Shopper::Screen<Shop_BuyPopup>()->OnClick_Buy();
         Shopper::Screen<Shop_BuyPopup>()->OnClick_Buy();
     }, .message = "", .gems = -GoldPackPrice, .gold = GoldPack},
    {.name = "PopupClosedBeforeTheAnswer",
     .provoke = [](Shopper& s) {
         OpenPopup(s, Gold, 0);
         Shopper::Screen<Shop_BuyPopup>()->OnClick_Buy();
         Shopper::Screen<Shop_BuyPopup>()->Hide();
     }, .message = "", .gems = -GoldPackPrice, .gold = GoldPack},
    {.name = "OfferEndsInItsPopup",
     .provoke = [](Shopper& s) {
         Shopper::Pass(TimeSpan::Hours(35) + TimeSpan::Minutes(59));
         s.Steps(Shopper::SettleFrames);
         OpenPopup(s, Gems, 1);
         Shopper::Pass(TimeSpan::Minutes(1));
     }, .message = "Shop_OfferEnded"},
    {.name = "PackageRefusedBeforePaying", .prepare = RaiseLevel,
     .provoke = [](Shopper& s) {
         const MenuButton& buy = *s.Package("Package_Level").buy;
         Shopper::Edit(SellPackages);
         s.Press(buy);
     }, .message = "Common_Shop_Package_Error",
     .recover = [](Shopper&) { PopupManager::Instance()->Close_Popup(); }},  // its button leads to the login
    {.name = "PaymentRefused", .prepare = RaiseLevel,
     .provoke = [](Shopper& s) {
         const TestStoreSheet& store = GoToStore(s, *s.Package("Package_Level").buy);
         Shopper::Edit(SellPackages);
         s.Press(store, "Main");
         s.Press(*s.Await<PopupCS>().main);
         EXPECT_THROW(s.Package("Package_Level"), std::runtime_error);
     }, .message = ""},
    {.name = "ConnectionLostAfterPaying",
     .provoke = [](Shopper& s) {
         const TestStoreSheet& store = GoToStoreForGems(s);
         Shopper::Network().Stall(1);
         s.Press(store, "Main");
         s.CutConnection();
     }, .message = "Shop_PaymentWaits", .recover = [](Shopper& s) { Confirm(s); Redeliver(s); }, .gems = GemPack},
    {.name = "AnswerLostAfterGranting",
     .provoke = [](Shopper& s) {
         const TestStoreSheet& store = GoToStoreForGems(s);
         Shopper::Network().down.stalledUntil = Shopper::Network().Now() + 2;
         s.Press(store, "Main");
         EXPECT_TRUE(s.Until([] { return Shopper::Stored().goods.Get(GEM) > Shopper::Gems; }));
         s.CutConnection();
     }, .message = "Shop_PaymentWaits", .recover = [](Shopper& s) { Confirm(s); Redeliver(s); }, .gems = GemPack},
};
// clang-format on

class FailedPurchase : public testing::TestWithParam<Failure> {};

}  // namespace

TEST_P(FailedPurchase, EndsWithAMessageAndAUsableShop) {
    const Failure& failure = GetParam();
    Shopper shopper({}, failure.prepare);
    const Server::Account before = Shopper::Stored();

    failure.provoke(shopper);
    shopper.Step();
    EXPECT_TRUE(shopper.Until([] { return !Purchases::IsBusy() && ServerInfo::CanSend(); }));
    EXPECT_EQ(Shopper::Message(), failure.message.empty() ? "" : KFSLocalization::Get(failure.message));
    if (failure.recover) failure.recover(shopper);
    shopper.Finish();

    const Server::Account after = Shopper::Stored();
    EXPECT_EQ(after.goods.Get(GEM) - before.goods.Get(GEM), failure.gems);
    EXPECT_EQ(after.goods.Get(GOLD) - before.goods.Get(GOLD), failure.gold);
    EXPECT_EQ(after.goods.Get(SHARD), before.goods.Get(SHARD));
    Shopper::ExpectAgreement();

    ASSERT_TRUE(shopper.Until([] { return Shopper::Message().empty(); }));
    shopper.Press(OpenPopup(shopper, Daily, 1));
    shopper.Finish();
    EXPECT_TRUE(Shopper::Stored().shop.cards.front().is_purchased);
}
INSTANTIATE_TEST_SUITE_P(, FailedPurchase, testing::ValuesIn(Failures),
                         [](const auto& info) { return std::string(info.param.name); });
