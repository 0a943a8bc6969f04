// Linked promotions and custom packages by touches, against the real server.
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/PiggyBank.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Records/ServerTime.h"
#include "Script/Session/PlayerPrefsInfo.h"
#include "Script/UI/Controls/Control_ChestContent.h"
#include "Script/UI/Events/ChestTooltip.h"
#include "Script/UI/Events/CustomPackageFrame.h"
#include "Script/UI/Events/CustomPackageSlot.h"
#include "Script/UI/Events/LinkedPromotionItem.h"
#include "Script/UI/Events/LinkedPromtionLobbyButton.h"
#include "Script/UI/Framework/BackKeyManager.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Framework/WaitingNetwork.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Lobby/Lobby.h"
#include "Script/UI/Lobby/LobbyUISet.h"
#include "Script/UI/Notices/PopupCS.h"
#include "Script/UI/Platform/TestStoreSheet.h"
#include "Script/UI/Shop/PackageFace.h"
#include "Script/UI/Shop/PopupPiggyBank.h"
#include "Script/UI/Shop/Purchases.h"
#include "tests/Script/UI/Client.h"
#include "tests/Script/UI/Events/EventWays.h"

using namespace EventWays;
using enum eGoodsType;

namespace {

// Reads the count the server has stored for the chain with key 1, not the client's copy, so a step
// that the client merely shows as taken doesn't count.
int ChainStepsTaken() { return Shopper::Stored().offers.chainSteps.Get(1); }
// Throws while another screen covers the lobby, which fails the test with a clear message instead
// of reading through a null pointer. Close whatever lies over the lobby before calling it.
LinkedPromtionLobbyButton& ChainButton() {
    if (!LobbyUISet::InFront()) throw std::runtime_error("The lobby is covered");
    return *LobbyUISet::InFront()->m_LinkedPrmotionButton;
}

// Waits for two things in turn: the purchase with what it shows, then the chain's own routine,
// which moves the tickets up. Until that has ended the list doesn't yet stand at the next step.
void FinishStep(Shopper& shopper, const LinkedPromotionBehaviour& chain) {
    shopper.Finish();
    EXPECT_TRUE(shopper.Until([&] { return !chain.IsRunning(); }));
}

// Keeps the order of the slots, so one comparison with a vector checks the whole row, including
// that no later step has opened too early.
std::vector<StepState> States(const CustomPackageUI_Base& screen) {
    std::vector<StepState> states;
    for (const auto& slot : screen.Slots()) states.push_back(slot->State());
    return states;
}

// The second ends a day after the first.
void OfferTwoPackages(Server::Call& call) {
    // Drops the packages the account already has, so that the two added here are the only ones and
    // stand in a known order.
    call.account.offers.custom.clear();
    AddPackage(call, UnlockPackage, 0);
    AddPackage(call, UnlockPackage, 2);
    // back() is the package added last, the one with two steps taken. Its end is counted from the
    // end it was given, so the gap is a day whatever its normal length.
    call.account.offers.custom.back().endsAt = call.account.offers.custom.back().endsAt + TimeSpan::Days(1);
}

// `meanwhile` changes the account behind the client's back, so that the server refuses the payment.
void FailToPay(Shopper& shopper, const MenuButton& buy, const Shopper::Change& meanwhile) {
    // Goes through two failures with the same button: the buyer leaves the store first, then the
    // server refuses a payment that the store has accepted. The step that `buy` belongs to must be
    // a paid one, because both tries wait for the store's sheet.
    shopper.Press(buy);
    shopper.Press(shopper.Await<TestStoreSheet>(), "Other");
    ASSERT_TRUE(shopper.Until([] { return !Purchases::IsBusy(); }));
    EXPECT_EQ(Shopper::Message(), KFSLocalization::Get("Purchase_NE_USER_CANCEL"));
    // The message has to go before the button beneath it can be pressed again.
    PopupManager::Instance()->Close_Popup();

    shopper.Press(buy);
    const TestStoreSheet& store = shopper.Await<TestStoreSheet>();
    // The change comes between the opening of the sheet and the payment. Made earlier, it could
    // reach the client before the press and the payment might never be started.
    Shopper::Edit(meanwhile);
    shopper.Press(store, "Main");
    shopper.Press(*shopper.Await<PopupCS>().main);
    shopper.Finish();
    Shopper::ExpectAgreement();
}

}  // namespace

// Six of nine steps are taken beforehand, so three tickets are left and the loop sees 3, 2 and 1
// of them before the list is empty.
TEST(LinkedPromotion, IsTakenToItsEndAndLeavesTheLobby) {
    Shopper shopper({}, TakeChainSteps<6>);
    EXPECT_TRUE(ChainButton().m_Alram->ActiveSelf());
    const LinkedPromotionBehaviour& chain = OpenChain(shopper);
    // Counts the active slots, since the list keeps its slots when they are no longer needed and
    // its size would say nothing about the steps left.
    const auto slotsShown = [&] {
        return std::ranges::count_if(chain.m_LinkedPromotionItemList, [](const auto& slot) { return slot->Active(); });
    };
    for (int left = 3; left > 0; --left) {
        EXPECT_EQ(slotsShown(), left);
        // With two left, seven steps are taken and the eighth is the one that goes through the
        // store's sheet. The steps before and after it are taken without one.
        left == 2 ? shopper.PayInStore(NextButton(chain)) : shopper.Pay(NextButton(chain));
        FinishStep(shopper, chain);
    }
    EXPECT_EQ(slotsShown(), 0);
    EXPECT_EQ(ChainStepsTaken(), 9);
    Shopper::ExpectAgreement();
    shopper.PressBack();
    if (Shopper::Shows<CustomPackageUI_Unlock>()) shopper.PressBack();  // a chest has held a new legendary card
    // ChainButton throws unless the lobby is in front, so the screens above it must have been
    // closed by now.
    EXPECT_FALSE(ChainButton().Active());
}

// Calls the handler directly, because a touch could be stopped before it reached the button. The
// next two steps are free, so a second accepted tap would need no store and would show as 7 steps
// instead of 6.
TEST(LinkedPromotion, ADoubleTapTakesOneStep) {
    Shopper shopper({}, TakeChainSteps<5>);  // two free ones follow
    LinkedPromotionBehaviour& chain = OpenChain(shopper);
    chain.OnClick_UnLock();
    chain.OnClick_UnLock();
    ASSERT_TRUE(shopper.Until([] { return !Purchases::IsBusy(); }));
    // By now the purchase is over and no longer holds a tap back; the chain's own running state
    // has to do it.
    chain.OnClick_UnLock();  // while the tickets move up
    FinishStep(shopper, chain);
    EXPECT_EQ(ChainStepsTaken(), 6);
}

// With one step taken the paid second one is next. Setting the server back to none while the store
// is open makes it refuse that step, and the gems must stay as they were.
TEST(LinkedPromotion, APaidStepThatFailsStaysOnOffer) {
    Shopper shopper({}, TakeChainSteps<1>);
    const LinkedPromotionBehaviour& chain = OpenChain(shopper);
    FailToPay(shopper, NextButton(chain), TakeChainSteps<0>);
    EXPECT_EQ(Shopper::Stored().goods.Get(GEM), Shopper::Gems);

    // Puts the server's count back to one, so that the paid step is next again and the same
    // purchase can now succeed and bring its 120 gems.
    Shopper::Edit(TakeChainSteps<1>);
    shopper.PayInStore(NextButton(chain));
    FinishStep(shopper, chain);
    EXPECT_EQ(Shopper::Stored().goods.Get(GEM), Shopper::Gems + 120);
}

// Starts at 23:00 with the chain ending at midnight, so one hour passes its end while the tooltip
// is open.
TEST(LinkedPromotion, ClosesAtItsEnd) {
    Shopper shopper(DateTime::Of(2027, 1, 14, 23), TakeChainSteps<2>);
    bool isLobbyAsked = false;
    // Added before the chain's screen opens, so it lies beneath the actions added later. The last
    // press of the back key reaches it only if the screen and its tooltip have left none of theirs
    // behind.
    BackKeyManager::Instance()->Add_BackKeyAction({nullptr, "AskLobby", [&] { isLobbyAsked = true; }});
    const LinkedPromotionBehaviour& chain = OpenChain(shopper);
    shopper.Press(*chain.m_LinkedPromotionItemList[0]->Object().Below("Image")->Parent());
    EXPECT_TRUE(chain.m_tooltip->m_content->Active());
    Shopper::Pass(TimeSpan::Hours(1));
    ASSERT_TRUE(shopper.Until(Shopper::Shows<::Lobby>));
    EXPECT_EQ(Shopper::Message(), KFSLocalization::Get("Shop_OfferEnded"));
    EXPECT_FALSE(ChainButton().Active());
    PopupManager::Instance()->Close_Popup();
    ASSERT_TRUE(shopper.Until([] { return !WaitingNetwork::IsBlock(); }));
    shopper.PressBack();
    EXPECT_TRUE(isLobbyAsked) << "the back key is still the tooltip's";
}

// An offer that ends while its price is being paid is delivered, and isn't called ended before.
TEST(Offers, OneThatEndsDuringItsPaymentClosesAfterIt) {
    // Opens the store, lets the offer's end pass while the sheet is up, and then pays. The screen
    // has to stay open without a message until the payment is through, and close afterwards, still
    // without one.
    const auto payLate = [](Shopper& shopper, const MenuButton& buy, DateTime end, const BaseUI& screen) {
        shopper.Press(buy);
        const TestStoreSheet& store = shopper.Await<TestStoreSheet>();
        // The time left is taken after the sheet has opened, so the clock lands on the end itself
        // however long the way there took.
        Shopper::Pass(end - ServerTime());
        shopper.Steps(Shopper::SettleFrames);
        EXPECT_TRUE(screen.IsOpen());
        EXPECT_EQ(Shopper::Message(), "");
        shopper.Press(store, "Main");
        EXPECT_TRUE(shopper.Until([&] { return !screen.IsOpen(); }));
        EXPECT_FALSE(Purchases::IsBusy());
        EXPECT_EQ(Shopper::Message(), "");
    };
    {
        // Each of the first two cases has a block of its own, so its client and server are gone
        // before the next Shopper is made.
        Shopper shopper(DateTime::Of(2027, 1, 14, 23), TakeChainSteps<1>);
        const MenuButton& buy = NextButton(OpenChain(shopper));
        payLate(shopper, buy, DateTime::Of(2027, 1, 15), *Shopper::Screen<LinkedPromotionMainUI>());
        EXPECT_EQ(ChainStepsTaken(), 2);
    }
    {
        // 4000 points in the bank are paid out as 16000 gold, which is checked below.
        Shopper shopper({}, [](Server::Call& call) { call.account.offers.piggyBank.points = 4000; });
        shopper.PressInLobby("Button_PiggyBank");
        const PopupPiggyBank& bank = shopper.Await<PopupPiggyBank>();
        payLate(shopper, *bank.Go_Buy, ClientGameData::Model<ClientGameData::PiggyBank>().m_Data->expired_time, bank);
        EXPECT_EQ(Shopper::Stored().goods.Get(GOLD), Shopper::Gold + 16000);
    }
    Shopper shopper({}, OfferPackage<UnlockPackage, 1>);
    const CustomPackageUI_Base& screen = OpenUnlockPackages(shopper);
    // One step is taken already, so index 1 is the second and next step; paying for it brings the
    // stored count to 2.
    payLate(shopper, StepButton(screen, 1), screen.Selected()->expired_at, screen);
    EXPECT_EQ(Shopper::Stored().offers.custom.back().stepsTaken, 2);
}

TEST(LinkedPromotion, AChestShowsItsContentsUntilTheNextTouch) {
    Shopper shopper({}, TakeChainSteps<2>);  // the first and the third step are chests
    const LinkedPromotionBehaviour& chain = OpenChain(shopper);
    // Follows one tooltip through five touches: slot 0 opens it, closes it and opens it again,
    // slot 2 takes it over without closing it, and slot 1, which is no chest, closes it.
    for (const auto& [slot, isShown] : {std::pair(0u, true), {0u, false}, {0u, true}, {2u, true}, {1u, false}}) {
        shopper.Press(*chain.m_LinkedPromotionItemList[slot]->Object().Below("Image")->Parent());
        EXPECT_EQ(chain.m_tooltip->m_content->Active(), isShown) << slot;
    }
}

TEST(LinkedPromotion, OpensByItselfOnceAndItsButtonCelebratesOnce) {
    TestClient client(std::make_shared<TestSite>(Server::ServerOptions{.testStore = true, .sampleAccounts = true}));
    ASSERT_TRUE(client.ReachLobby());  // which closes the screen
    // The stored entry shows that the screen has already opened by itself on the way to the lobby.
    // Opening it once more by its button must then leave the button's particle off.
    EXPECT_TRUE(PlayerPrefsInfo::ContainValueByAccount(LinkedPromotionMainUI::FirstTimeKey, "1_2"));
    client.Press(ChainButton());
    ASSERT_TRUE(client.Until(TestClient::Shows<LinkedPromotionMainUI>));
    client.PressBack();
    EXPECT_FALSE(ChainButton().m_OpenParticle->ActiveSelf());
}

TEST(CustomPackages, StepsAreTakenInOrderAndOnce) {
    using enum StepState;
    Shopper shopper({}, OfferTwoPackages);
    const CustomPackageUI_Base& screen = OpenUnlockPackages(shopper);
    EXPECT_EQ(States(screen), (std::vector{Ready, Locked, Locked, Locked, Locked}));
    // Two calls with no frame between them. The first step gives 1000 gold, so a second delivery
    // would show as 2000.
    screen.Slots()[0]->OnClick_Buy();
    screen.Slots()[0]->OnClick_Buy();
    shopper.Finish();
    EXPECT_EQ(Shopper::Stored().goods.Get(GOLD), Shopper::Gold + 1000);
    EXPECT_EQ(States(screen), (std::vector{Taken, Ready, Locked, Locked, Locked}));

    // A taken step and a locked one answer a touch with different messages: step 0 is behind the
    // player, while step 2 still waits for step 1.
    for (const auto& [step, text] : {std::pair(0u, "Package_CM_Alert_Already"), {2u, "Package_CM_Alert_Unlock"}}) {
        shopper.Press(*screen.Slots()[step], "Touch");
        EXPECT_EQ(Shopper::Message(), KFSLocalization::Get(text));
        PopupManager::Instance()->Close_Popup();
    }
    // The second frame selects the other package, which was added with two steps taken, so its
    // third step is the one that is ready.
    shopper.Press(*screen.Object().AllDown<CustomPackageFrame>().at(1));
    EXPECT_EQ(States(screen), (std::vector{Taken, Taken, Ready, Locked, Locked}));
}

// The server is set back from one step to none during the payment. After the refusal the screen
// must follow the server and offer the first step again, not stay at the second.
TEST(CustomPackages, ARefusedPaymentTakesNoStep) {
    Shopper shopper({}, OfferPackage<UnlockPackage, 1>);
    const CustomPackageUI_Base& screen = OpenUnlockPackages(shopper);
    FailToPay(shopper, StepButton(screen, 1),
              [](Server::Call& call) { call.account.offers.custom.back().stepsTaken = 0; });
    using enum StepState;
    EXPECT_EQ(States(screen), (std::vector{Ready, Locked, Locked, Locked, Locked}));  // as the server has it
    Shopper::ExpectAgreement();
}

TEST(CustomPackages, AnEndedOneGivesWayToTheNext) {
    Shopper shopper({}, OfferTwoPackages);
    shopper.Press(*shopper.Package("Cm_Package_01").buy);
    const CustomPackageUI_Base& screen = shopper.Await<CustomPackageUI_Unlock>();
    const int64_t first = screen.Selected()->custom_seq;
    // Three days are enough to end the first package but not the second, which runs a day longer.
    // The open screen must then move to the second by itself and keep a single frame.
    Shopper::Pass(TimeSpan::Days(3));
    ASSERT_TRUE(shopper.Until([&] { return screen.Selected()->custom_seq != first; }));
    EXPECT_EQ(screen.Object().AllDown<CustomPackageFrame>().size(), 1u);
    // This day ends the second package too, and with nothing left to select the screen closes.
    Shopper::Pass(TimeSpan::Days(1));
    EXPECT_TRUE(shopper.Until([&] { return !screen.IsOpen(); }));
}

TEST(CustomPackages, ANewOneOpensWhenTheLobbyComesBack) {
    Shopper shopper({}, OfferTwoPackages);
    auto& packages = ClientGameData::Model<ClientGameData::CustomPackage>();
    shopper.EnterShop();
    // Marks the last package as the one to show while the shop covers the lobby, so it is the
    // return by the back key that opens it.
    packages.ShowLobbyPackage_Unlock = packages.GetLastUnlock()->custom_seq;
    shopper.PressBack();
    EXPECT_EQ(shopper.Await<CustomPackageUI_Unlock>().Selected(), packages.GetLastUnlock());
}
