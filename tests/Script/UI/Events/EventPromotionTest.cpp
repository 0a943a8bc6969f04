// The event promotion's screen by touches, against the real server.
#include "Script/ClientGameData/EventPromotion.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Records/ServerTime.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Banners/ShopBanner.h"
#include "Script/UI/Events/EventFacts.h"
#include "Script/UI/Events/EventPromotion_Chest.h"
#include "Script/UI/Events/EventPromotion_GuidePopup.h"
#include "Script/UI/Events/EventPromotion_MissionItem.h"
#include "Script/UI/Framework/PopupCenterToast.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Kit/ListBox.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Lobby/Lobby.h"
#include "Script/UI/Money/MoneyUI.h"
#include "Script/UI/Rewards/Reward_Boxes_Temp.h"
#include "Script/UI/Widgets/TimerUI.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "tests/Script/UI/Events/EventWays.h"

using namespace EventWays;
using EventFacts::Promotion;

namespace {

// Takes a point in time, not a span, so steps in a row don't add up the time used between them.
// The frames afterwards let the screens notice the new time.
void PassUntil(Shopper& shopper, DateTime time) {
    Shopper::Pass(time - ServerTime());
    shopper.Steps(Shopper::SettleFrames);
}

}  // namespace

TEST(EventPromotionScreen, AMissionIsClaimedOnceAndComesBack) {
    Shopper shopper({}, CompleteOnlyMission<1>);
    const int64_t tokens = Shopper::Stored().events.tokens.normal_value;
    // The rows are fetched once and then show other missions as the list is sorted anew. The
    // mission is therefore followed by its quest number, not by its row.
    const auto rows = OpenPromotion(shopper).Go_Mission->Object().AllDown<EventPromotion_MissionItem>();
    const int quest = rows.front()->QuestIDN();
    ASSERT_TRUE(rows.front()->Button_GetReward->ActiveSelf());
    rows.front()->OnClick_GetReward();
    // The second claim comes before the answer to the first; the mission's 10 tokens must be added
    // once.
    rows.front()->OnClick_GetReward();
    shopper.Finish();
    EXPECT_EQ(Shopper::Stored().events.tokens.normal_value, tokens + 10);
    Shopper::ExpectAgreement();
    // Once claimed, the mission moves from the first row to the last and shows the time until it
    // returns.
    EXPECT_EQ(rows.back()->QuestIDN(), quest);
    EXPECT_TRUE(rows.back()->Go_ReSpawnTime->Active());

    PassUntil(shopper, ServerTime() + TimeSpan::Days(1));
    // A day later it is open again, in the second row and with its count back at 0 of 3.
    EXPECT_EQ(rows[1]->QuestIDN(), quest);
    EXPECT_EQ(rows[1]->Label_Count->Text(), "0/3");
}

TEST(EventPromotionScreen, TooFewTokensLeadToTheirTab) {
    // Four rare tokens are too few for the rare chest, so its button asks first and then leads to
    // the tab that sells them.
    Shopper shopper({}, [](Server::Call& call) { call.account.events.tokens.rare_value = 4; });
    const EventPromotionUI& view = OpenChests(shopper);
    EXPECT_TRUE(view.Go_BuyTicker->ActiveSelf());
    shopper.Press(*view.m_rareChest->m_buy);
    shopper.Press(*PopupManager::Instance(), "Main");
    EXPECT_TRUE(view.Go_Buy->ActiveInTree());
    EXPECT_FALSE(view.Toggle_Chest->Value());
    EXPECT_FALSE(view.Go_BuyTicker->ActiveSelf());
}

// Three ends follow one another: that of the missions, that of the sale and that of the banner.
// Tokens are given beforehand so that a chest can still be opened after the first two.
TEST(EventPromotionScreen, ItsPeriodsEndOneAfterTheOther) {
    Shopper shopper(DateTime::Of(2026, 12, 25, 23), GiveTokens);
    const EventPromotionUI& view = OpenPromotion(shopper);
    PassUntil(shopper, Promotion().Info->ProgressEndAt);
    EXPECT_TRUE(view.Go_StandAndEnd->ActiveSelf());
    EXPECT_EQ(view.Label_EventTimeDesc->Text(), KFSLocalization::Get("Event_CardPro_Bottom_Time"));

    shopper.Press(*view.Toggle_Buy);
    // The popup is left open on purpose as the sale ends: it must close by itself and say why.
    shopper.Press(*view.Go_Buy->Below("Buy"));
    ASSERT_TRUE(Shopper::Shows<EventPromotion_BuyPopup>());
    PassUntil(shopper, Promotion().BuyProductEndAt());
    EXPECT_FALSE(Shopper::Shows<EventPromotion_BuyPopup>());
    EXPECT_EQ(Shopper::Message(), KFSLocalization::Get("Shop_OfferEnded"));
    PopupManager::Instance()->Close_Popup();

    shopper.Press(*view.Toggle_Chest);
    shopper.Press(*view.m_normalChest->m_buy);
    const Label& opened = *shopper.Await<Reward_Boxes_Temp>().box.label_boxname;
    EXPECT_TRUE(shopper.Until([&] { return opened.Text() == "RACE CHEST"; })) << "under the name it was sold by";
    // The last end passes while the chest's contents are on show. The event's screen has to wait
    // for them and returns to the lobby only after they are finished.
    PassUntil(shopper, Promotion().Info->BannerEndAt);
    EXPECT_TRUE(Shopper::Shows<EventPromotion_Selector>());
    shopper.Finish();
    EXPECT_TRUE(shopper.Until(Shopper::Shows<::Lobby>));
    EXPECT_TRUE(Shopper::Shows<PopupCenterToast>());
}

// The package is sold until half an hour before the event's end.
TEST(EventPromotionScreen, AReconnectionAfterTheSaleFindsNoPackage) {
    Shopper shopper;
    const EventPromotionUI& view = OpenPromotion(shopper);
    shopper.Press(*view.Toggle_Buy);
    ASSERT_FALSE(view.Go_PromotionBG->ActiveSelf());
    // Five minutes after the sale's end the event itself is still running, so the screen stays. No
    // frame runs before the cut, so the client meets the new time together with the reconnection.
    Shopper::Pass(Promotion().BuyProductEndAt() - ServerTime() + TimeSpan::Minutes(5));
    shopper.CutConnection();
    // One frame lets the client notice the cut; otherwise the wait below could be satisfied by the
    // old connection.
    shopper.Steps(1);
    ASSERT_TRUE(shopper.Until(ServerInfo::CanSend));
    shopper.Steps(Shopper::SettleFrames);
    EXPECT_TRUE(view.Go_PromotionBG->ActiveSelf());
}

TEST(EventPromotionScreen, BackLeavesTheFilmFirst) {
    Shopper shopper;
    shopper.Press(OpenPromotion(shopper), "Button_SkillMovie");
    // The film hides the money bar, so its return shows that the first press ended the film and
    // left the event's screen open.
    EXPECT_FALSE(Shopper::Shows<MoneyUI>());
    shopper.PressBack();
    EXPECT_TRUE(Shopper::Shows<MoneyUI>());
    EXPECT_TRUE(Shopper::Shows<EventPromotion_Selector>());
    shopper.PressBack();
    EXPECT_TRUE(Shopper::Shows<::Lobby>());
}

TEST(EventPromotionScreen, TheGuideLetsOnlyItsBannerBeTouched) {
    Shopper shopper;
    const auto banners = ShopBanner::Current()->Shown();
    Banner& banner = **std::ranges::find(banners, Banner::BannerType::EventPromotion,
                                         [](const auto& shown) { return shown->mBannerType(); });
    // Runs the banner's routine by hand and keeps its handle, to see below that a touch on the
    // banner also ends the guide.
    const RoutineHandle guide = engine::Run(banner.OpenPopup_Coroutine());
    shopper.Await<EventPromotion_GuidePopup>();
    // While the guide is up a touch can't reach the lobby's main part; the banner is the one thing
    // pressed.
    EXPECT_FALSE(Shopper::Reach(*::Lobby::InFront()->Object().Below("Main")));
    shopper.Press(banner);
    shopper.Await<EventPromotion_Selector>();
    EXPECT_FALSE(guide.Running());
}

// A table names each view; a missing template or picture would be logged as an error.
TEST(EventViews, EachOpensOnADayOfItsOwn) {
    for (const int month : {1, 2, 5}) {
        SCOPED_TRACE(month);
        // Each month starts with a fresh client on a date of its own, and the trace names the
        // month if a check fails.
        Shopper shopper(DateTime::Of(2027, month, 13, 12));
        shopper.Press(*OpenChests(shopper).Toggle_Buy);
        shopper.PressBack();
        shopper.Steps(Shopper::SettleFrames);
        EXPECT_TRUE(NextButton(OpenChain(shopper)).Active());
    }
}
