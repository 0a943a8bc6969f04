// The season pass and the bundles by touches, against the real server. Their purchases are rows of OfferKindsTest.cpp.
#include "Script/App/LobbyChain.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Platform/PlatformSettings.h"
#include "Script/Records/ServerTime.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Lobby/Lobby.h"
#include "Script/UI/Notices/PopupBuySomething.h"
#include "Script/UI/Pass/BundlePackageBehaviour.h"
#include "Script/UI/Pass/BundlePackageMain.h"
#include "Script/UI/Pass/BundlePackageProduct.h"
#include "Script/UI/Pass/PopupNewSeason_Info.h"
#include "Script/UI/Pass/PopupNewSeason_new.h"
#include "Script/UI/Pass/SeasonPass_BuyAction.h"
#include "Script/UI/Pass/SecondSeasonPass_LobbyButton.h"
#include "Script/UI/Platform/TestStoreSheet.h"
#include "Script/UI/Shop/Purchases.h"
#include "Script/UI/Shop/Shop_BuyChoicePass.h"
#include "Script/UI/Uniforms/UniformInfoUI.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "tests/Script/UI/Pass/PassHolder.h"

namespace {

using enum SeasonPass_Base_Reward::E_BUTTON_STATE;
using enum Holds;
using ClientGameData::Model;

const DateTime BundleDay = DateTime::Of(2027, 3, 10, 12);

int64_t StoredGold() { return Shopper::Stored().goods.Get(eGoodsType::GOLD); }
SecondSeasonPass_LobbyButton& LobbyButton() {
    return *Shopper::Screen<Lobby>()->Object().GetDown<SecondSeasonPass_LobbyButton>();
}

BundlePackageBehaviour& EnterBundle(Shopper& shopper) {
    shopper.TapBanner("Banner_SpringCleaning");
    return *shopper.Await<BundlePackageMain>().Behaviour();
}

}  // namespace

TEST(SeasonPass, ADoubleTapClaimsOnce) {
    Shopper shopper({}, FreshPass<Nothing, 0>);
    SeasonPass_Base_Reward& slot = PassSlot(shopper, 1);
    slot.OnClick_Reward();
    slot.OnClick_Reward();
    shopper.Finish();
    EXPECT_EQ(slot.State(), REWARDED);
    EXPECT_EQ(StoredGold(), Shopper::Gold + 300);
    EXPECT_EQ(Shopper::Message(), "");  // a second request would have been refused
    Shopper::ExpectAgreement();
}

TEST(SeasonPass, ARefusedClaimIsToldAndTheTrackFollowsTheServer) {
    Shopper shopper({}, FreshPass<Golden, 30>);
    const SeasonPass_Base_Reward& slot = PassSlot(shopper, 9);
    Shopper::Edit(FreshPass<Nothing, 30>);
    shopper.Press(ClaimButton(slot));
    ASSERT_TRUE(shopper.Until([&] { return slot.State() == GET_PASS; }));
    EXPECT_EQ(Shopper::Message(), KFSLocalization::Get("Pass_NotGranted"));
    EXPECT_EQ(StoredGold(), Shopper::Gold);
    EXPECT_FALSE(Purchases::IsBusy());
}

TEST(SeasonPass, NothingIsClaimedOrChargedAfterTheSeasonsEnd) {
    Shopper shopper({}, FreshPass<Nothing, 0>);
    SeasonPass_Base_Reward& slot = PassSlot(shopper, 1);
    shopper.Press(EnterPass(shopper), "Skip");
    const PopupBuySomething& question = shopper.Await<PopupBuySomething>();
    Shopper::Pass(Model<ClientGameData::SeasonInfo>().SeasonPassEndAt - ServerTime());
    shopper.Steps(2);
    ASSERT_TRUE(shopper.Until([] { return !ServerInfo::IsWaiting(); }));  // the new day's requests
    shopper.Press(*question.main);
    EXPECT_EQ(Shopper::Message(), KFSLocalization::Get("Shop_OfferEnded"));
    slot.OnClick_Reward();
    shopper.Finish();
    EXPECT_EQ(Shopper::Stored().goods.Get(eGoodsType::GEM), Shopper::Gems);
    EXPECT_EQ(StoredGold(), Shopper::Gold);
}

TEST(SeasonPass, BonusStepsAreClaimedInOrder) {
    Shopper shopper({}, FreshPass<Golden, 240>);
    shopper.Press(ClaimButton(PassSlot(shopper, 82)));
    EXPECT_EQ(Shopper::Message(), KFSLocalization::Get("SeasonPass_RewardFirst"));
    EXPECT_TRUE(shopper.Until([] { return Shopper::Screen<SecondSeasonPass_UI>()->FlatList->IsVisible(70); }));
    EXPECT_EQ(Shopper::Stored().pass.plus_rewarded_count, 0);
}

TEST(SeasonPass, ALockedTicketOffersThePassAndInfoOpensAndCloses) {
    Shopper shopper({}, FreshPass<Nothing, 3>);
    const SecondSeasonPass_UI& screen = EnterPass(shopper);
    const SeasonPass_Base_Reward& chest = PassSlot(shopper, 4);
    shopper.Press(chest, "Select");
    EXPECT_EQ(chest.State(), SELECTED_GET_PASS);
    shopper.Press(*screen.SlotAt(2)->goInfo);
    EXPECT_EQ(chest.State(), GET_PASS);
    EXPECT_TRUE(screen.tooltip->ActiveInTree());
    shopper.Press(*screen.SlotAt(2)->goInfo);
    EXPECT_FALSE(screen.tooltip->ActiveInTree());
    shopper.Press(*screen.SlotAt(1)->goInfo);
    shopper.Await<UniformInfoUI>();
    shopper.PressBack();
    shopper.Press(PassSlot(shopper, 4), "Select");
    shopper.Press(*screen.SlotAt(3)->goGetPass);
    EXPECT_TRUE(Shopper::Shows<Shop_BuyChoicePass>());
}

TEST(SeasonPass, ScrollingRecyclesTheTicketsAndAButtonLeadsBack) {
    Shopper shopper({}, FreshPass<Golden, 0>);
    const SecondSeasonPass_UI& screen = EnterPass(shopper);
    EXPECT_FALSE(screen.goCurrentTier->ActiveInTree());
    for (int swipes = 0; swipes < 10; ++swipes)
        shopper.Drag(*screen.scrollview->Object().Parent()->Get<Widget>(), {-450, 0});
    const UIFlatList::Range shown = screen.FlatList->RangeVisibleRealIndex;
    EXPECT_GT(shown.x, 20);
    for (int index = shown.x; index <= shown.y; ++index) EXPECT_EQ(screen.SlotAt(index)->Info()->Sequence, index + 1);
    shopper.Press(*screen.goCurrentTier->Below("Back"));
    EXPECT_TRUE(shopper.Until([&] { return !screen.goCurrentTier->ActiveInTree(); }));
}

TEST(SeasonPass, APlatinumPassIsCelebratedAndItsPointsArrive) {
    Shopper shopper({}, FreshPass<Nothing, 3>);
    const SecondSeasonPass_UI& screen = EnterPass(shopper);
    shopper.Press(*screen.goGetPass);
    shopper.PayInStore(*shopper.Await<Shop_BuyChoicePass>().button_Platinum);
    shopper.Await<SeasonPass_BuyAction>();
    shopper.Finish();
    EXPECT_TRUE(screen.go_AddScorePoint->ActiveInTree());
    EXPECT_FALSE(screen.goGetPass->ActiveInTree());
    EXPECT_GT(Model<ClientGameData::SeasonInfo>().CurrentTier(), 3);
    EXPECT_EQ(Model<ClientGameData::SeasonInfo>().BeforeTier(), Model<ClientGameData::SeasonInfo>().CurrentTier());
    shopper.PressBack();
    EXPECT_TRUE(Shopper::Shows<Lobby>());
}

TEST(SeasonPass, TheLobbyCountsNewPointsUpOnceAndTellsOfTheEndOnce) {
    Shopper shopper(DateTime::Of(2026, 12, 30, 12), FreshPass<Nothing, 4>);
    EXPECT_EQ(Shopper::Message(), Extensions::Get(eString::SeasonPass_2nd_Lobby_Toast_48));
    PopupManager::Instance()->Close_Popup();
    shopper.EnterShop();
    Model<ClientGameData::SeasonInfo>().SeasonPassData->score_point += 40;
    shopper.PressBack();
    EXPECT_EQ(LobbyButton().label_tier->Text(), "3");
    EXPECT_EQ(Shopper::Message(), "");
    ASSERT_TRUE(shopper.Until([] { return LobbyButton().State() == PassRules::E_STATE::GET_REWARD; }));
    EXPECT_EQ(LobbyButton().label_addScore->Text(), "+40");
    EXPECT_EQ(LobbyButton().label_tier->Text(), "16");
    EnterPass(shopper);
    shopper.PressBack();
    EXPECT_EQ(LobbyButton().State(), PassRules::E_STATE::GET_REWARD);
}

TEST(SeasonPass, ADeepLinkOffersThePass) {
    Shopper shopper({}, FreshPass<Nothing, 0>);
    Platform::PlatformSettings::Current().launchLink = "baseballvexor://?seasonpass";
    const RoutineHandle link = engine::Run(LobbyChain::CheckDeepLink_Coroutine());
    shopper.Await<Shop_BuyChoicePass>();
    shopper.PressBack();
    EXPECT_TRUE(shopper.Until([&] { return !link.Running(); }));
}

TEST(SeasonPass, EverySeasonHasItsStepsAndAName) {
    const TestLobby game;
    const NewSeasonPassTable& table = TableOf<NewSeasonPassTable>();
    for (const auto& season : table.GetListSeason()) {
        SCOPED_TRACE(season.SeasonIDN);
        EXPECT_TRUE(KFSLocalization::GetInfo(Format("Common_SEASON_{0}", season.SeasonIDN)));
        const auto steps = table.Get_NewSeasonPassList(season.SeasonIDN);
        EXPECT_GT(std::ssize(steps), ClientGameData::SeasonInfo::BonusRewardStartTier);
        for (const auto& step : steps) EXPECT_NE(SeasonPassRewardIconUI::ItemOf(*step).picture, "None");
    }
}

TEST(Bundle, APurchaseHoldsTheScreenAndACancelledOneFreesIt) {
    Shopper shopper(BundleDay);
    BundlePackageBehaviour& bundle = EnterBundle(shopper);
    shopper.Press(*bundle.bundlePackageProducts[1]->price);
    const TestStoreSheet& store = shopper.Await<TestStoreSheet>();
    bundle.OnClick_BuyAll();
    Shopper::Screen<BundlePackageMain>()->Hide();
    EXPECT_TRUE(bundle.isRunning() && Shopper::Shows<BundlePackageMain>());
    shopper.Press(store, "Other");
    ASSERT_TRUE(shopper.Until([&] { return !bundle.isRunning(); }));
    EXPECT_EQ(StoredGold(), Shopper::Gold);

    shopper.PayInStore(*bundle.bundlePackageProducts[1]->price);
    shopper.Finish();
    EXPECT_FALSE(bundle.bundlePackageProducts[1]->saleObj->ActiveInTree());
    EXPECT_FALSE(bundle.button_buyAll->Active());
    EXPECT_TRUE(bundle.Object().Below("Locked")->ActiveInTree());
    shopper.PressBack();
    EXPECT_TRUE(Shopper::Shows<Lobby>());
}

TEST(Bundle, GivesItsPresentOnceAndOnlyForAllProducts) {
    Shopper shopper(BundleDay);
    BundlePackageBehaviour& bundle = EnterBundle(shopper);
    const size_t looks = Shopper::Stored().looks.size();
    const auto claimTwice = [&] {
        bundle.OnClick_Complete();
        bundle.OnClick_Complete();
        shopper.Finish();
        EXPECT_EQ(Shopper::Message(), "");
        return Shopper::Stored().looks.size() - looks;
    };
    EXPECT_EQ(claimTwice(), 0u);
    shopper.PayInStore(*bundle.button_buyAll);
    shopper.Finish();
    EXPECT_EQ(claimTwice(), 1u);
    EXPECT_EQ(claimTwice(), 1u);
    Shopper::ExpectAgreement();
}

TEST(Bundle, ItsScreenClosesAtItsEnd) {
    Shopper shopper(DateTime::Of(2027, 4, 30, 12));
    EnterBundle(shopper);
    Shopper::Pass(TimeSpan::Hours(12));
    EXPECT_TRUE(shopper.Until(Shopper::Shows<Lobby>));
    EXPECT_EQ(Shopper::Message(), KFSLocalization::Get("Shop_OfferEnded"));
}

TEST(SeasonPass, ASeasonWithAPanelOfItsOwnGetsIt) {
    Shopper shopper({}, FreshPass<Nothing, 0>);
    Model<ClientGameData::SeasonInfo>().SeasonPassData->seasonpass_idn = 202111;
    auto& popup = shopper.Open<PopupNewSeason_new>();
    auto* panel = popup.Object().GetDown<PopupNewSeason_202111>();
    ASSERT_TRUE(panel);
    const RoutineHandle show = popup.Start(panel->OnShow());
    EXPECT_TRUE(shopper.Until([&] { return !show.Running(); }));
}
