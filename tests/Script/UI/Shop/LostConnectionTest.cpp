// The screens of offers while the connection breaks and comes back.
#include "Script/App/SampleAccount.h"
#include "Script/Network/Messages/Rewards.h"
#include "Script/Records/ServerTime.h"
#include "Script/UI/Events/CustomPackageSlot.h"
#include "Script/UI/Events/EventMode_Reward.h"
#include "Script/UI/Events/EventPromotion_MissionItem.h"
#include "Script/UI/Events/LinkedPromotionItem.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Kit/ListBox.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Lobby/Lobby.h"
#include "Script/UI/Notices/PopupBuySomething.h"
#include "Script/UI/Pass/BundlePackageBehaviour.h"
#include "Script/UI/Pass/BundlePackageMain.h"
#include "Script/UI/Pass/BundlePackageProduct.h"
#include "Script/UI/Platform/TestStoreSheet.h"
#include "Script/UI/Shop/GrowthFundCard.h"
#include "Script/UI/Shop/GrowthFundUI.h"
#include "Script/UI/Shop/PackageFace.h"
#include "Script/UI/Shop/Popup_Package.h"
#include "Script/UI/Shop/Shop_BuyPopup.h"
#include "Script/UI/Shop/Shop_Card.h"
#include "Script/UI/Shop/TrackTicket.h"
#include "Script/UI/Uniforms/UniformInfoUI.h"
#include "Script/UI/Uniforms/Uniform_BaseUI.h"
#include "engine/net/MemoryNetwork.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "server/Connection.h"
#include "server/GameServer.h"
#include "server/MemoryServer.h"
#include "tests/Script/UI/Events/EventWays.h"
#include "tests/Script/UI/Pass/PassHolder.h"

namespace {

using namespace EventWays;
using enum Shop::Section;

struct OpenOffer {
    std::string_view name;
    std::optional<DateTime> day = {};
    void (*prepare)(Server::Call&) = nullptr;
    const SceneObject& (*reach)(Shopper&);  // goes to the offer, and gives the button that sends its request
    bool (*showsTaken)();
};
void PrintTo(const OpenOffer& offer, std::ostream* out) { *out << offer.name; }

template<class T> T& On() { return *Shopper::Screen<T>(); }

const SceneObject& StoreButton(Shopper& shopper, const MenuButton& price) {
    shopper.Press(price);
    return *shopper.Await<TestStoreSheet>().Object().Below("Main");
}

template<Shop::Section section, size_t index> const SceneObject& PopupButton(Shopper& shopper) {
    shopper.Press(*shopper.Card(section, index).m_buy);
    return shopper.Await<Shop_BuyPopup>().m_buy->Object();
}

template<Shop::Section section, size_t index> bool IsSold() {
    return !Shopper::Shows<Shop_BuyPopup>() && !On<Shop>().CardsOf(section)[index]->m_buy->Enabled();
}

// clang-format off
const OpenOffer Offers[] = {
    {.name = "DailyEmojiBesideAChain", .reach = PopupButton<Emojis, 0>,
     .showsTaken = [] {
         return IsSold<Emojis, 0>() &&
                std::ranges::any_of(On<Shop>().m_GridPackage->Items(), [](auto* card) { return card->name.find("Linked") != std::string::npos; });
     }},
    {.name = "DailyUniform",
     .reach = [](Shopper& s) -> const SceneObject& {
         s.Press(*s.Card(Uniforms, 0).m_buy);
         return s.Await<UniformInfoUI>().UniformBase->Button_Buy->Object();
     },
     .showsTaken = [] { return On<UniformInfoUI>().UniformBase->Button_Confirm->ActiveInTree(); }},
    {.name = "WeeklyShards", .prepare = [](Server::Call& call) { call.account.cards.front().level = 13; },
     .reach = PopupButton<Shards, 1>, .showsTaken = IsSold<Shards, 1>},
    {.name = "CharacterPackage",
     .reach = [](Shopper& s) -> const SceneObject& {
         s.Press(*s.Package("Package_Character").buy);
         return s.Await<Popup_Package>().m_buy->Object();
     },
     .showsTaken = [] {
         return std::ranges::none_of(On<Shop>().m_GridPackage->Items(), [](auto* card) { return card->name.ends_with("Character"); });
     }},
    {.name = "LevelFund", .reach = [](Shopper& s) -> const SceneObject& { return StoreButton(s, *s.Open<GrowthFundUI>().m_GoBuy); },
     .showsTaken = [] { return On<GrowthFundUI>().Object().GetDown<GrowthFundCard>()->m_RewardCard_Special->State() == StepState::Ready; }},
    {.name = "PassStep", .prepare = FreshPass<Holds::Nothing, 0>,
     .reach = [](Shopper& s) -> const SceneObject& { return PassSlot(s, 1).ticket->claim->Object(); },
     .showsTaken = [] { return On<SecondSeasonPass_UI>().SlotAt(0)->State() == SeasonPass_Base_Reward::E_BUTTON_STATE::REWARDED; }},
    {.name = "BundleProduct", .day = DateTime::Of(2027, 3, 10, 12),
     .reach = [](Shopper& s) -> const SceneObject& {
         s.PressInLobby("Go_BundlePackage");
         return StoreButton(s, *s.Await<BundlePackageMain>().Behaviour()->bundlePackageProducts[0]->price);
     },
     .showsTaken = [] { return On<BundlePackageMain>().Behaviour()->bundlePackageProducts[0]->soldObj->ActiveSelf(); }},
    {.name = "ChainPaidStep", .prepare = TakeChainSteps<4>,
     .reach = [](Shopper& s) -> const SceneObject& { return StoreButton(s, NextButton(OpenChain(s))); },
     .showsTaken = [] { return On<LinkedPromotionMainUI>().m_Component->m_LinkedPromotionItemList[0]->m_ticket->count->Text() == "6"; }},
    {.name = "CustomPaidStep", .prepare = OfferPackage<UnlockPackage, 1>,
     .reach = [](Shopper& s) -> const SceneObject& { return StoreButton(s, StepButton(OpenUnlockPackages(s), 1)); },
     .showsTaken = [] { return On<CustomPackageUI_Unlock>().Slots()[1]->State() == StepState::Taken; }},
    {.name = "EventMission", .prepare = CompleteOnlyMission<3>,
     .reach = [](Shopper& s) -> const SceneObject& {
         return *OpenPromotion(s).Go_Mission->Object().GetDown<EventPromotion_MissionItem>()->Button_GetReward;
     },
     .showsTaken = [] {
         return !On<EventPromotion_Selector>().Object().GetDown<EventPromotion_MissionItem>()->Button_GetReward->ActiveInTree();
     }},
    {.name = "EventModeLives", .day = EventModeDay, .prepare = PlayEventMode<2, 3>,
     .reach = [](Shopper& s) -> const SceneObject& {
         s.Press(*OpenEventMode(s).Button_Retry);
         return s.Await<PopupBuySomething>().main->Object();
     },
     .showsTaken = [] { return On<EventModeUI>().Button_Play->Active(); }},
};
// clang-format on

class LostAnswer : public testing::TestWithParam<OpenOffer> {};

void AwaitReconnection(Shopper& shopper) {
    ASSERT_TRUE(shopper.Until([] { return !ServerInfo::CanSend(); }));
    ASSERT_TRUE(shopper.Until([] { return !Purchases::IsBusy() && ServerInfo::CanSend(); }));
    shopper.Steps(Shopper::SettleFrames);
}

// The request changes nothing. Its answer is still on the way when the link breaks.
void AskBeforeCut(Shopper& shopper) {
    MemoryHost& network = Shopper::Network();
    network.down.stalledUntil = network.Now() + 3;
    ServerInfo::C2S_Send(Tcp::Session::Game::AchievementDataRequest());
    shopper.Steps(Shopper::SettleFrames);
}

}  // namespace

// The server grants it, but its answer never arrives, and neither do the first answers after the reconnection.
TEST_P(LostAnswer, TheOpenScreenCatchesUpWithTheServer) {
    const OpenOffer& offer = GetParam();
    Shopper shopper(offer.day, offer.prepare);
    const SceneObject& button = offer.reach(shopper);
    ASSERT_FALSE(offer.showsTaken());
    MemoryHost& network = Shopper::Network();
    network.down.stalledUntil = network.Now() + 3;
    shopper.Press(button);
    shopper.Steps(2 * Shopper::SettleFrames);
    ASSERT_TRUE(Purchases::IsBusy());
    shopper.CutConnection();
    ASSERT_TRUE(shopper.Until([] { return !ServerInfo::CanSend(); }));
    ASSERT_TRUE(shopper.Until(ServerInfo::CanSend));
    network.down.stalledUntil = network.Now() + 1;
    shopper.Steps(Shopper::SettleFrames);
    shopper.CutConnection();
    AwaitReconnection(shopper);
    PopupManager::Instance()->Close_Popup();
    EXPECT_TRUE(shopper.Until(offer.showsTaken));
    Shopper::ExpectAgreement();
}
INSTANTIATE_TEST_SUITE_P(, LostAnswer, testing::ValuesIn(Offers),
                         [](const auto& info) { return std::string(info.param.name); });

// After every match the lobby waits for all that the client asks on its way back.
TEST(LostConnection, OnlyALostAnswerMakesTheClientAskForMore) {
    Shopper shopper;
    const auto requestsOnReturn = [&] {
        shopper.CutConnection();
        AwaitReconnection(shopper);
        return SampleServer().Game().ConnectionOf(ServerInfo::Instance()->AccountIdx)->requests;
    };
    const int usual = requestsOnReturn();
    AskBeforeCut(shopper);
    EXPECT_GT(requestsOnReturn(), usual + 1) << "it asks not only for the answer";
    EXPECT_EQ(requestsOnReturn(), usual);
}

TEST(LostConnection, APackageStaysOnItsShelfWhileItIsPaidFor) {
    Shopper shopper({}, [](Server::Call& call) { call.account.user.UserLevel = 9; });
    const Ref<PackageFace> package = &shopper.Package("Package_Level");
    shopper.Press(*package->buy);
    const TestStoreSheet& sheet = shopper.Await<TestStoreSheet>();
    AskBeforeCut(shopper);
    shopper.CutConnection();
    ASSERT_TRUE(shopper.Until([] { return !ServerInfo::CanSend(); }));
    ASSERT_TRUE(shopper.Until(ServerInfo::CanSend));
    shopper.Steps(4 * Shopper::SettleFrames);
    ASSERT_TRUE(Purchases::IsBusy());
    EXPECT_TRUE(package);
    shopper.Press(sheet, "Main");
    shopper.Finish();
    EXPECT_FALSE(package);
    Shopper::ExpectAgreement();
}

// As when the device has slept: the client's clock jumps with the reconnection's answer, which lacks the event.
TEST(LostConnection, AnEventThatEndedMeanwhileClosesItsScreen) {
    Shopper shopper(DateTime::Of(2026, 12, 27, 12));
    OpenChests(shopper);
    SampleServer().Pass(TimeSpan::Days(1));
    shopper.CutConnection();
    AwaitReconnection(shopper);
    ServerClock::Instance().Fix(SampleServer().Time());
    EXPECT_TRUE(shopper.Until(Shopper::Shows<Lobby>));
}
