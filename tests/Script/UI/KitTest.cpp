// The controls of the menus, and the screens that every other one relies on.
#include "Script/UI/Framework/PopupCenterToast.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Framework/PopupView.h"
#include "Script/UI/Framework/WaitingNetwork.h"
#include "Script/UI/Kit/ListBox.h"
#include "Script/UI/Kit/PriceButton.h"
#include "Script/UI/Kit/Toast.h"
#include "Script/UI/Shop/OfferPrice.h"
#include "engine/audio/Audio.h"
#include "engine/render/Theme.h"
#include "engine/scene/Template.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/Ui.h"
#include "tests/Script/UI/Lobby.h"

namespace {

struct Bench : TestLobby {  // a page with the given lines
    explicit Bench(std::string_view lines)
        : page(*Instantiate(*Template::Read("Bench", Format("Bench | + Panel\n{0}", lines)), &TheUi().Top())) {
        Steps(2);
    }
    template<class T> T& Get(std::string_view name) const { return *page.Below(name)->Get<T>(); }
    SceneObject& page;
};

struct CountingDevice : AudioDevice {
    explicit CountingDevice(int& count) : started(count) {}
    int Start(const std::shared_ptr<const Sound>&, double, bool) override { return ++started; }
    void Set(int, Vec3, float, float, bool, bool) override {}
    void Stop(int) override {}
    int& started;
};

}  // namespace

TEST(Kit, AButtonClicksEvenWhenItHidesItselfAndNotWhenDisabled) {
    int sounds = 0, clicks = 0;
    Bench bench("    Buy : UI/Menu/Button");
    TheAudio().Use(std::make_unique<CountingDevice>(sounds));
    auto& button = bench.Get<MenuButton>("Buy");
    button.onClick.Add({nullptr, "hide", [&] { ++clicks, button.Object().SetActive(false); }});
    button.SetEnabled(false);
    bench.Press(button);
    EXPECT_EQ(sounds + clicks, 0);
    EXPECT_EQ(button.caption->color, ColorOf("DisabledText"));
    button.SetEnabled(true);
    bench.Press(button);
    EXPECT_EQ(clicks, 1);
    EXPECT_EQ(sounds, 1);
}

TEST(Kit, OnlyAPriceInGoodsOnSunStandsOnADarkPlate) {
    using enum ButtonStyle;
    const struct {
        OfferPrice price;
        ButtonStyle style;
        bool isOnPlate;
    } cases[] = {{{eGoodsType::GOLD, 300}, Sun, true},
                 {{eGoodsType::GOLD, 300}, Ink, false},
                 {OfferPrice::InStore("gem_1"), Sun, false},
                 {{}, Sun, false}};
    Bench bench("    Buy : UI/Menu/Price");
    auto& button = bench.Get<PriceButton>("Buy");
    for (const auto& c : cases) {
        button.SetStyle(c.style);
        c.price.ShowOn(button);
        bench.Step();
        EXPECT_EQ(button.plate->ActiveSelf(), c.isOnPlate) << c.price.Text();
        EXPECT_EQ(button.caption->color == ColorOf("Ink"), c.style == Sun && !c.isOnPlate) << c.price.Text();
    }
}

TEST(Kit, TabsExcludeOnlyTheirSiblings) {
    Bench bench(R"(
    Tabs : UI/Menu/Tabs
        Chat : UI/Menu/Tab | value = true
        Members : UI/Menu/Tab
    Speed : UI/Menu/Choice | at = 0 -100
        Metric : UI/Menu/Option | value = true
)");
    bench.Press(bench.Get<Toggle>("Members"));
    EXPECT_FALSE(bench.Get<Toggle>("Chat").Value());
    EXPECT_TRUE(bench.Get<Toggle>("Metric").Value());
    EXPECT_EQ(bench.page.Below("Members")->GetDown<Label>()->color, ColorOf("Ink"));
    EXPECT_EQ(bench.page.Below("Chat")->GetDown<Label>()->color, ColorOf("TabText"));
}

TEST(Kit, AListScrollsByItsRowsAndKeepsItsPlaceWhenRefilled) {
    Bench bench("    List : UI/Menu/List");
    auto& list = bench.Get<ListBox>("List");
    std::vector<Button*> rows;
    const auto fill = [&](size_t count) {
        rows.clear();
        list.Fill<Button>(count, [&](Button& row, size_t) { rows.push_back(&row); });
    };
    const auto topOfFirst = [&] { return TheUi().ToPixels(rows[0]->Object().Get<Widget>()->WorldCorners()[1]).y; };
    constexpr float ListTop = 560;
    fill(50);
    bench.Step();
    EXPECT_NEAR(topOfFirst(), ListTop, 0.1f);
    bench.Drag(*rows[3], {0, 200});
    EXPECT_NEAR(topOfFirst(), ListTop + 200, 0.1f);
    fill(40);
    EXPECT_NEAR(topOfFirst(), ListTop + 200, 0.1f);

    int clicks = 0;
    rows.back()->onClick.Add({nullptr, "count", [&] { ++clicks; }});
    bench.Press(*rows.back());
    EXPECT_EQ(clicks, 1);
    fill(2);
    EXPECT_NEAR(topOfFirst(), ListTop, 0.1f);
    EXPECT_FALSE(list.empty->ActiveSelf());
    fill(0);
    EXPECT_TRUE(list.empty->ActiveSelf());
}

TEST(Kit, ACaptionThatCodeWroteOutlastsHiding) {
    Bench bench("    Buy : UI/Menu/Button | Caption.text = Common_BT_Cancel");
    auto& button = bench.Get<MenuButton>("Buy");
    EXPECT_EQ(button.caption->Text(), "CANCEL");
    button.SetCaption("400");
    bench.page.SetActive(false);
    bench.page.SetActive(true);
    EXPECT_EQ(button.caption->Text(), "400");
}

TEST(Popups, TheSunButtonIsTheSafeAnswer) {
    using enum PopupType;
    const struct {
        PopupType type;
        bool warning, sunIsOK;
    } cases[] = {{Type1_OneBtn, true, true},
                 {Type2_TwoBtn, false, true},
                 {Type2_TwoBtn, true, false},
                 {Type7_FriendlyPvPAbstaining, false, false}};
    TestLobby lobby;
    for (const auto& c : cases) {
        const Answer<bool> answer = PopupManager::Instance()->Open_PopupAsync(c.type, "Title", "Text", c.warning);
        lobby.Steps(TestLobby::SettleFrames);  // he reads it
        lobby.Press(*PopupManager::Instance()->view->main);
        EXPECT_TRUE(answer.Done() && *answer.Value() == c.sunIsOK) << NameOf(c.type);
    }
    const Answer<bool> message = PopupManager::Instance()->Open_PopupAsync(Type3_Msg, "Title", "Text");
    lobby.Press(*PopupManager::Instance()->view->sheet);
    EXPECT_TRUE(message.Done() && *message.Value());
}

TEST(Popups, ADoubleClickAgreesToOneWarning) {
    TestLobby lobby;
    int asked = 0;
    std::function<void()> ask = [&] {
        ++asked;
        PopupManager::Instance()->Open_Popup(PopupType::Type2_TwoBtn, "Title", "Text", {nullptr, "ask", ask}, {}, true);
    };
    ask();
    lobby.Steps(TestLobby::SettleFrames);
    for (int half = 0; half < 2; ++half, lobby.Steps(5)) Press(*PopupManager::Instance()->view->other);
    EXPECT_EQ(asked, 2);
}

TEST(Popups, TheNetworkWaitTakesTouchesAtOnceAndShowsItsMarkLater) {
    Bench bench("    Buy : UI/Menu/Button");
    WaitingNetwork::Active(true);
    EXPECT_FALSE(bench.Reach(*bench.page.Below("Buy")));
    bench.Steps(25);
    EXPECT_FALSE(bench.Screen<WaitingNetwork>()->mark->ActiveSelf());
    bench.Steps(10);
    EXPECT_TRUE(bench.Screen<WaitingNetwork>()->mark->ActiveSelf());
    WaitingNetwork::Active(false);
    EXPECT_TRUE(bench.Reach(*bench.page.Below("Buy")));
}

TEST(Popups, ToastsTakeNoTouchesAndStayThreeSecondsFromTheLastCall) {
    Bench bench("    Buy : UI/Menu/Button");
    PopupManager::Instance()->Open_Popup_Toast("Full", ColorOf("Leaf"));
    EXPECT_EQ(PopupManager::Instance()->view->toast->Object().Get<Widget>()->color, ColorOf("Leaf"));
    auto& centre = bench.Open<PopupCenterToast>();
    centre.Set("First");
    bench.Steps(60);
    EXPECT_TRUE(bench.Reach(*bench.page.Below("Buy")));
    centre.Set("Second");
    bench.Steps(60);
    EXPECT_TRUE(bench.Shows<PopupCenterToast>());
    EXPECT_FALSE(bench.Shows<PopupManager>());
    bench.Steps(35);
    EXPECT_FALSE(bench.Shows<PopupCenterToast>());
}
