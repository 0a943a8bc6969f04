// The shop's shelf and the lobby's banners as time passes, and the rules that are plain functions.
#include <regex>

#include "Script/App/LobbyChain.h"
#include "Script/App/SampleAccount.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Tables/ShopInfoTable.h"
#include "Script/Data/Tables/YearlyRows.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Platform/PlatformSettings.h"
#include "Script/Records/GameConfig.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Banners/BannerRules.h"
#include "Script/UI/Banners/PopupUniformPromotion.h"
#include "Script/UI/Banners/ShopBanner.h"
#include "Script/UI/Events/LinkedPromotionMainUI.h"
#include "Script/UI/Kit/ListBox.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Notices/WebViewControl.h"
#include "Script/UI/Shop/PackageFace.h"
#include "Script/UI/Shop/PackagePopup.h"
#include "Script/UI/Shop/PackageTexts.h"
#include "Script/UI/Shop/Shop_Card.h"
#include "Script/UI/Shop/TrackStep.h"
#include "Script/UI/Uniforms/UniformInfoUI.h"
#include "Script/UI/Uniforms/Uniform_BaseUI.h"
#include "Script/UI/Widgets/LabelLinks.h"
#include "Script/UI/Widgets/TimerUI.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Sprite.h"
#include "tests/Script/UI/Shop/Shopper.h"

namespace {

size_t PackagesIn(const Shop& shop, std::string_view namePart) {
    return static_cast<size_t>(std::ranges::count_if(shop.m_GridPackage->Items(), [&](const SceneObject* card) {
        return card->name.find(namePart) != std::string::npos;
    }));
}

// Runs the popups of an entry to the lobby, closes each, and gives their classes.
std::vector<std::string> PopupsOnEntry(Shopper& shopper) {
    std::vector<std::string> opened;
    ShopBanner::Current()->Set();
    const RoutineHandle entry = Run(ShopBanner::Current()->OpenBannerToScene_Coroutine());
    while (entry.Running() && opened.size() < 10) {
        const std::vector<BaseUI*> popups = KXUIManager::Instance()->GetModelessUI();
        const BaseUI* popup = popups.empty() ? nullptr : popups.front();
        opened.push_back(popup ? FullName(typeid(*popup)) : "");
        shopper.PressBack();
    }
    return opened;
}

}  // namespace

TEST(TrackStep, HasOneStateForEveryTrack) {
    const std::pair<TrackStep, StepState> cases[] = {
        {{.progress = 4, .threshold = 5}, StepState::Normal},
        {{.progress = 5, .threshold = 5}, StepState::Ready},
        {{.progress = 9, .threshold = 5, .isLocked = true}, StepState::Locked},
        {{.progress = 0, .threshold = 5, .isTaken = true, .isLocked = true}, StepState::Taken}};
    for (const auto& [step, state] : cases) EXPECT_EQ(step.State(), state) << NameOf(state);
}

TEST(Shop, DropsAPackageThatEndedWhileItWasCovered) {
    Shopper shopper(DateTime::Of(2026, 12, 20, 23, 0));
    Shop& shop = shopper.EnterShop();
    ASSERT_EQ(PackagesIn(shop, "Weekend"), 2u);
    shop.Object().SetActive(false);
    Shopper::Pass(TimeSpan::Hours(1));
    shop.Object().SetActive(true);
    shopper.Step();
    EXPECT_EQ(PackagesIn(shop, "Weekend"), 0u);
    EXPECT_EQ(PackagesIn(shop, "PromotionUniform"), 1u);
}

TEST(Shop, DoesNotComeBackWithYesterdaysCards) {
    Shopper shopper;
    shopper.Press(*shopper.Package("Linked_Shop").buy);
    shopper.Await<LinkedPromotionMainUI>();
    Shopper::Pass(TimeSpan::Days(1));
    shopper.Steps(Shopper::SettleFrames);
    shopper.PressBack();
    EXPECT_FALSE(Shopper::Shows<Shop>() || Shopper::Shows<LinkedPromotionMainUI>());
}

TEST(Shop, StaysOpenOverALostLinkAfterTheWeekHasEnded) {
    Shopper shopper(DateTime::Of(2026, 12, 27, 12), [](Server::Call& call) {
        for (auto& card : call.account.cards) card.level = std::min<int>(card.level, 12);  // no weekly shop for shards
    });
    Shopper::Pass(TimeSpan::Days(1));
    shopper.Steps(Shopper::SettleFrames);
    shopper.EnterShop();
    shopper.CutConnection();
    ASSERT_TRUE(shopper.Until([] { return !ServerInfo::CanSend(); }));
    ASSERT_TRUE(shopper.Until([] { return ServerInfo::CanSend(); }));
    shopper.Steps(Shopper::SettleFrames);
    EXPECT_TRUE(Shopper::Shows<Shop>());
}

TEST(Shop, DoesNotSellTodaysUniformForYesterdays) {
    Shopper shopper;
    Shop_Card& card = shopper.Card(Shop::Section::Uniforms, 0);
    const auto shown = card.GetData<Shop_Card::DailyLook>();
    shopper.Press(*card.m_buy);
    const UniformInfoUI& info = shopper.Await<UniformInfoUI>();
    do {  // until the slot sells another one
        Shopper::Pass(TimeSpan::Days(1));
        shopper.Steps(Shopper::SettleFrames);
    } while (Shopper::Stored().shop.looks.front().item_idn == shown->item_idn);
    shopper.Press(*info.UniformBase->Button_Buy);
    EXPECT_EQ(Shopper::Message(), KFSLocalization::Get("Shop_OfferEnded"));
    EXPECT_EQ(Shopper::Stored().goods.Get(eGoodsType::GEM), Shopper::Gems);
}

TEST(Shop, DoesNotSellAUniformThatWasWonMeanwhile) {
    Shopper shopper;
    Shop_Card& card = shopper.Card(Shop::Section::Uniforms, 0);
    ASSERT_TRUE(card.m_buy->Active());
    PacketData::pd_Appearance won;
    won.appearance_idn = card.GetData<Shop_Card::DailyLook>()->item_idn;
    ClientGameData::GameDataManager::StoredAnswer().appearance_info.push_back(Server::Shared(won));
    shopper.PressBack();
    EXPECT_FALSE(shopper.Card(Shop::Section::Uniforms, 0).m_buy->Active());
}

TEST(Shop, AHastyClickerOpensAUniformAndDoesNotBuyIt) {
    Shopper shopper;
    Shop_Card& card = shopper.Card(Shop::Section::Uniforms, 1);  // in the lower row
    shopper.Press(*card.m_buy);
    const auto price = TestLobby::Reach(shopper.Await<UniformInfoUI>().UniformBase->Button_Buy->Object());
    shopper.PressBack();
    const auto at = TestLobby::Reach(card.m_buy->Object());
    ASSERT_TRUE(price && at);
    card.m_buy->Object().Get<DragScroll>()->View()->MoveRelative({price->x - at->x, 0});  // it lies there now
    shopper.Steps(30);
    for (int click = 0; click < 4; ++click) {
        Click(Vec2{price->x, at->y});
        shopper.Steps(8);
    }
    EXPECT_TRUE(Shopper::Shows<UniformInfoUI>());
    EXPECT_EQ(Shopper::Stored().goods.Get(eGoodsType::GOLD), Shopper::Gold);
    EXPECT_EQ(Shopper::Stored().goods.Get(eGoodsType::GEM), Shopper::Gems);
}

TEST(Shop, BringsTheFreeChestBackWithoutALogin) {
    Shopper shopper;
    Shop_Card& chest = shopper.Card(Shop::Section::Daily, 0);
    while (chest.m_buy->Active()) {
        shopper.Press(*chest.m_buy);
        shopper.Finish();
    }
    Shopper::Pass(TimeSpan::Hours(4));
    EXPECT_TRUE(shopper.Until([&] { return chest.m_buy->Active(); }));
}

TEST(Shop, ShowsAPackageThatOpensMeanwhileAndOffersItOnceInTheLobby) {
    Shopper shopper;
    Shop& shop = shopper.EnterShop();
    const size_t before = PackagesIn(shop, "Package_Chance");
    Shopper::Edit([](Server::Call& call) {
        call.account.losingStreak = 3;
        call.Settle();
    });
    EXPECT_TRUE(shopper.Until([&] { return PackagesIn(shop, "Package_Chance") == before + 1; }));
    shopper.Steps(Shopper::SettleFrames);  // the back key waits while the rebuilt shop asks for its sales
    shopper.PressBack();
    shopper.Press(shopper.Await<PackagePopup>(), "Leave");
    shopper.EnterShop();
    shopper.PressBack();
    EXPECT_FALSE(Shopper::Shows<PackagePopup>());
}

TEST(Shop, OpensFromALaunchLinkAndHoldsTheLobbyChain) {
    Shopper shopper;
    Platform::PlatformSettings::Current().launchLink = "baseballvexor://?SHOP";
    const RoutineHandle link = engine::Run(LobbyChain::CheckDeepLink_Coroutine());
    shopper.Await<Shop>();
    EXPECT_TRUE(link.Running());
    shopper.PressBack();
    EXPECT_FALSE(link.Running());
}

TEST(Shop, TheSaleButtonLeadsToItsSectionAndGoes) {
    TestLobby lobby;
    const Shop& shop = lobby.Open<Shop>();
    EXPECT_EQ(shop.m_promotionNavi->caption->Text(), "GEMS +30%");
    lobby.Press(*shop.m_promotionNavi);
    EXPECT_TRUE(lobby.Until([&] { return !shop.m_promotionNavi->Active(); }));
    EXPECT_TRUE(shop.m_shelf->view->GetPanel()->Shows(shop.m_gemPromotionTimer->Place().Position()));
}

// A step of eleven days meets every kind of offer, and the tables' repetition in later years.
TEST(Shop, HasTrueOffersOnAnyDay) {
    Shopper shopper;
    for (DateTime day = DateTime::Of(2026, 12, 24, 12); day.Year() <= LastCalendarYear;
         day = day + TimeSpan::Days(day < DateTime::Of(2027, 5, 1) ? 11 : 701)) {
        SCOPED_TRACE(day.ToIso());
        KXUIManager::Instance()->AllClearUI(false);
        ChangeSampleAccount(day);
        const Shop& shop = shopper.Open<Shop>();
        EXPECT_GT(shop.timer_daily->TargetTime, day);
        EXPECT_FALSE(shop.m_GridPackage->Items().empty());
        for (const PackageFace* face : shop.Object().AllDown<PackageFace>()) {
            EXPECT_GT(face->ends->TargetTime, day) << face->Object().name;
            for (const Label* label : face->Object().AllDown<Label>())
                EXPECT_EQ(label->Text().find_first_of("_{"), std::string::npos) << label->Text();
        }
    }
}

TEST(Shop, SaysOnEachPriceThatAServerSellsNothingAndOpensNoOffer) {
    Shopper shopper(DateTime::Of(2026, 12, 19, 12));
    GameConfig::SetValue("TestStore", "False");
    EXPECT_EQ(PopupsOnEntry(shopper), std::vector<std::string>());
    shopper.EnterShop();
    EXPECT_EQ(shopper.Card(Shop::Section::Gems, 0).m_buy->caption->Text(), "NOT SOLD");
    EXPECT_NE(shopper.Card(Shop::Section::Chests, 0).m_buy->caption->Text(), "NOT SOLD");
}

TEST(Shop, TheLinksOfTheKoreanNoticeLeadToPagesOfTheGame) {
    Shopper shopper;
    const std::string notice = shopper.EnterShop().m_LabelProbabilityGuide->Text();
    const std::regex link(R"(\[url=([^\]]*)\])");
    std::vector<std::string> titles;
    for (std::sregex_iterator found(notice.begin(), notice.end(), link), end; found != end; ++found) {
        EXPECT_TRUE(LabelLinks::Open((*found)[1].str()));
        titles.push_back(shopper.Await<WebViewControl>().title->Text());
        shopper.PressBack();
    }
    EXPECT_EQ(titles, (std::vector<std::string>{"Refunds", "Chances"}));
}

TEST(PackageTexts, FollowTheConditionAndTheLevelInTheName) {
    TestLobby lobby;
    const std::pair<int, PackageTexts> cases[] = {
        {205, {"Level 5 Pack", "", "Level 5", ""}},
        {301, {"Kip joins!", "A new player in your league", "Kip · One time only", ""}},
        {311, {"Meet Kip", "First steps with Kip", "The small set · One time only", "x4"}},
        {302, {"Welcome back", "Back for a few days", "Kip", ""}},
        {323, {"Welcome back", "The big set", "Kip", "x3"}}};
    for (const auto& [idn, expected] : cases) {
        const PackageTexts texts = PackageTexts::Of(*TableOf<ShopInfoTable>().Get_PackageData(idn), "Kip");
        EXPECT_EQ(std::tie(texts.title, texts.lead, texts.detail, texts.value),
                  std::tie(expected.title, expected.lead, expected.detail, expected.value));
    }
}

TEST(Banners, OpenOnePopupAtEachEntryUntilNoneIsDue) {
    Shopper shopper(DateTime::Of(2026, 12, 19, 12));
    std::vector<std::string> all;
    for (int entry = 0; entry < 5; ++entry) {
        const std::vector<std::string> opened = PopupsOnEntry(shopper);
        EXPECT_LE(opened.size(), 1u);
        all.insert(all.end(), opened.begin(), opened.end());
    }
    EXPECT_EQ(std::ranges::count(all, "PopupUniformPromotion"), 1);
    EXPECT_EQ(std::ranges::count(all, "PackagePopup"), 1);  // the character package; the weekend's came with the login
    Shopper::Pass(TimeSpan::Hours(48) + TimeSpan::Seconds(1));
    EXPECT_TRUE(PopupUniformPromotion::IsDue());
}

TEST(Banners, PageByThemselvesAndGoWithTheirOffer) {
    Shopper shopper(DateTime::Of(2026, 12, 20, 23, 0));
    ShopBanner& carousel = *ShopBanner::Current();
    const Ref<Banner> second = carousel.Shown().at(1);
    const Panel& window = *second->Object().GetUp<Panel>();
    EXPECT_FALSE(window.Shows(second->Place().Position()));
    EXPECT_TRUE(shopper.Until([&] { return window.Shows(second->Place().Position()); }));
    shopper.Steps(30);
    carousel.Refresh();  // as whenever an offer changes
    shopper.Steps(60);
    EXPECT_TRUE(window.Shows(second->Place().Position()));

    const auto countPackages = [&] {
        return std::ranges::count(carousel.Shown(), Banner::BannerType::Package,
                                  [](const auto& banner) { return banner->mBannerType(); });
    };
    EXPECT_EQ(countPackages(), 2);  // the weekend's, and the tokens of the event that runs
    EXPECT_TRUE(std::ranges::any_of(carousel.Shown(), [](const auto& banner) {
        return banner->m_picture->sprite == "Banner.Dusk.Tokens.Many.Gold.Atlas_KettleRace";
    })) << "they have the event's own picture";
    Shopper::Pass(TimeSpan::Hours(1));
    shopper.Step();
    EXPECT_EQ(countPackages(), 1);
}

TEST(BannerRules, CountDaysAcrossNewYear) {
    using namespace BannerRules;
    const auto at = [](int day, int minute) { return DateTime::Of(2026, 12, 31, 10, minute) + TimeSpan::Days(day); };
    EXPECT_FALSE(IsPassPopupDue(DayNumber(at(0, 0)), at(1, 0)));
    EXPECT_TRUE(IsPassPopupDue(DayNumber(at(0, 0)), at(2, 0)));
    EXPECT_TRUE(IsPassPopupDue(0, at(1, 0)));

    struct Case {
        DateTime lastEnd, now;
        std::optional<DateTime> end;
    };
    const Case cases[] = {{at(-1, 0), at(0, 0), at(0, 10)}, {at(0, 10), at(0, 5), at(0, 10)},
                          {at(0, 10), at(0, 20), {}},       {at(0, 10), at(1, 0), at(1, 10)},
                          {at(6, 10), at(7, 0), at(7, 10)}, {at(7, 10), at(8, 0), {}}};
    for (const Case& c : cases) EXPECT_EQ(SocialWindowEnd(at(0, 0), c.lastEnd, c.now), c.end) << c.now.ToIso();
}
