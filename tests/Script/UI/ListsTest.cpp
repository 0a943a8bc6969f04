// The recycling lists, the paged view and the scroll view that springs to places.
#include <map>

#include "Script/UI/Widgets/DotScrollView.h"
#include "Script/UI/Widgets/Spare/UIWrapContentDynamic.h"
#include "Script/UI/Widgets/Spare/UIWrapContent_Widget.h"
#include "Script/UI/Widgets/UIFlatList.h"
#include "Script/UI/Widgets/UIScrollViewBound.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Ui.h"
#include "tests/Test.h"

namespace {

constexpr float ViewLength = 500;

template<class View = ScrollView> View& MakeView(ScrollMovement movement) {
    SceneObject* object = Create("View", &TheUi().Top());
    auto* panel = object->Add<Panel>();
    panel->clipping = Clipping::Soft;
    panel->SetClipRegion({0, 0, ViewLength, ViewLength});
    auto* view = object->Add<View>();
    view->movement = movement;
    return *view;
}

Widget& MakeItem(SceneObject& parent, int size = 100) {
    auto* widget = Create("Item", &parent)->Add<Widget>();
    widget->SetSize(size, size);
    return *widget;
}

template<class List> List& MakeList(ScrollView& view, int children) {
    SceneObject* object = Create("List", &view.Object());
    for (int i = 0; i < children; ++i) MakeItem(*object).Object().Add<TouchBox>();
    return *object->Add<List>();
}

// Where an object stands in the view's window, from its middle.
Vec2 InWindow(const ScrollView& view, const SceneObject& object) {
    const Vec3 at = view.Place().ToLocal(object.place.Position());
    return Vec2{at.x, at.y} - view.GetPanel()->View().Center();
}

struct Filled : Tracked {
    void Fill(SceneObject* item, int, int realIndex) {
        shown[item] = realIndex;
        ++times[realIndex];
    }
    std::map<SceneObject*, int> shown;
    std::map<int, int> times;
};

}  // namespace

TEST(FlatList, ScrollsToAnItemAndLeavesNoGapAtItsEnds) {
    struct Case {
        int target, item;
        float fromMiddle;  // towards the list's end
    };
    for (const ScrollMovement movement : {ScrollMovement::Vertical, ScrollMovement::Horizontal})
        for (const float strength : {0.0f, 8.0f})
            for (const Case& c : {Case{500, 500, 0}, {0, 0, -200}, {-1, 0, -200}, {999, 999, 200}}) {
                SCOPED_TRACE(Format("{0}, strength {1}, to {2}", movement, strength, c.target));
                TestGame game;
                ScrollView& view = MakeView(movement);
                auto& list = MakeList<UIFlatList>(view, 8);
                Filled filled;
                list.maxIndex = 999;
                list.onInitializeItem = Call<&Filled::Fill>(&filled);
                int ends = 0;
                list.ScrollTarget(c.target, strength, {nullptr, "End", [&] { ++ends; }});  // before its first layout
                game.Steps(strength > 0 ? 90 : 1);

                EXPECT_EQ(ends, 1);
                SceneObject* item = list.GetItem(c.item);
                ASSERT_TRUE(item && item->ActiveSelf());
                EXPECT_EQ(filled.shown[item], c.item);
                const Vec2 at = InWindow(view, *item);
                EXPECT_NEAR(movement == ScrollMovement::Horizontal ? at.x : -at.y, c.fromMiddle, 1);
                if (c.target == 500 && strength == 0) EXPECT_EQ(filled.times[500], 1);
            }
}

TEST(FlatList, ScrollsToItsStartThoughItsWindowHasGrownWhileItWasHidden) {
    TestGame game;
    ScrollView& view = MakeView(ScrollMovement::Vertical);
    auto& list = MakeList<UIFlatList>(view, 20);
    list.maxIndex = 999;
    game.Step();
    view.Object().SetActive(false);
    view.GetPanel()->SetClipRegion({0, 0, ViewLength, ViewLength + 200});
    view.Object().SetActive(true);
    list.ScrollTarget(0, 0);
    game.Steps(2);
    EXPECT_EQ(InWindow(view, *list.GetItem(0)).y, 300);
}

TEST(FlatList, TellsOfItsEndsAndGrows) {
    TestGame game;
    ScrollView& view = MakeView(ScrollMovement::Vertical);
    auto& list = MakeList<UIFlatList>(view, 8);
    list.maxIndex = 19;
    std::optional<bool> atStart;
    list.onRestrictWithinPanel = {nullptr, "End", [&](bool start) { atStart = start; }};
    game.Step();
    view.MoveRelative({0, -10});
    EXPECT_EQ(atStart, true);
    view.MoveRelative({0, 1010});
    EXPECT_FALSE(view.restrictWithinPanel);
    EXPECT_EQ(std::pair(list.RangeVisibleRealIndex.x, list.RangeVisibleRealIndex.y), std::pair(8, 12));
    EXPECT_EQ(std::pair(list.GetDirection(0), list.GetDirection(19)), std::pair(-1, 1));
    view.MoveRelative({0, 800});
    EXPECT_EQ(atStart, false);
    EXPECT_FALSE(list.GetItem(20));
    list.Expand_High(10);
    view.MoveRelative({0, 1});
    EXPECT_TRUE(list.IsVisible(20));
}

TEST(FlatList, AFlickPastItsEndComesBackToTheLastItem) {
    for (float speed = 1500; speed <= 10000; speed += 250) {
        TestGame game;
        ScrollView& view = MakeView(ScrollMovement::Vertical);
        auto& list = MakeList<UIFlatList>(view, 8);
        list.maxIndex = 39;
        game.Step();
        for (int i = 0; i < 34; ++i) view.MoveRelative({0, 100});
        view.momentum = {0, speed};
        game.Steps(300);
        ASSERT_TRUE(list.GetItem(39)) << speed;
        EXPECT_NEAR(InWindow(view, *list.GetItem(39)).y, 50 - ViewLength / 2, 1) << speed;
    }
}

TEST(FlatList, ExchangesAChildWhileItIsFilled) {
    TestGame game;
    ScrollView& view = MakeView(ScrollMovement::Horizontal);
    auto& list = MakeList<UIFlatList>(view, 8);
    SceneObject& special = MakeItem(list.Object()).Object();
    special.SetActive(false);
    list.hideInactive = true;
    list.cullContent = false;
    list.maxIndex = 99;
    SceneObject* replaced = nullptr;
    list.onInitializeItem = {nullptr, "Fill", [&](SceneObject* item, int, int realIndex) {
                                 if (realIndex == 10 && item != &special)
                                     list.RepalceChild(*(replaced = item), special);
                             }};
    game.Step();
    view.MoveRelative({-1000, 0});
    EXPECT_EQ(list.GetItem(10), &special);
    ASSERT_TRUE(replaced);
    EXPECT_FALSE(replaced->ActiveSelf());
    EXPECT_EQ(list.GetRealIndex(*replaced, true), -1);
}

TEST(WrapContent, KeepsItsOffsetOverManyWraps) {
    TestGame game;
    ScrollView& view = MakeView(ScrollMovement::Vertical);
    auto& list = MakeList<UIWrapContent_Widget>(view, 8);
    list.offset = 70;
    Filled filled;
    list.onInitializeItem = Call<&Filled::Fill>(&filled);
    game.Step();
    for (int i = 0; i < 100; ++i) view.MoveRelative({0, 37});
    for (const auto& [item, index] : filled.shown) EXPECT_FLOAT_EQ(item->place.LocalPosition().y, 70 - 100.0f * index);
    EXPECT_TRUE(list.IsVisible(38));
}

struct DynamicList : testing::Test {
    static int SizeOf(int index) { return 60 + index % 4 * 40; }
    DynamicList() {
        list.OnGetItemCount = [this] { return count; };
        list.onInitializeItem = {nullptr, "Fill", [this](WrapContentItem& item, int) {
                                     item.Widget->SetHeight(SizeOf(item.RealIndex));
                                     ++fills;
                                 }};
    }
    float Top(int index) { return InWindow(view, *list.FindItem(index)->Target).y + SizeOf(index) / 2.0f; }
    float Bottom(int index) { return Top(index) - SizeOf(index); }

    TestGame game;
    ScrollView& view = MakeView(ScrollMovement::Vertical);
    UIWrapContentDynamic& list = MakeList<UIWrapContentDynamic>(view, 9);
    int count = 60, fills = 0;
};

TEST_F(DynamicList, CoversItsViewWithoutGapsToItsEndAndBack) {
    game.Step();
    EXPECT_NEAR(Top(0), ViewLength / 2, 0.1f);
    for (const float way : {45.0f, -170.0f})
        for (int i = 0; i < 200; ++i) {
            view.MoveRelative({0, way});
            if (view.restrictWithinPanel) view.RestrictWithinBounds(true);
            const int first = list.FirstRealIndex(), last = list.LastRealIndex();
            ASSERT_EQ(last - first, 8);
            ASSERT_GE(Top(first), ViewLength / 2 - 0.5f);
            ASSERT_LE(Bottom(last), -ViewLength / 2 + 0.5f);
            for (int index = first; index < last; ++index) ASSERT_NEAR(Bottom(index), Top(index + 1), 0.1f);
            if (i == 199) EXPECT_EQ(way > 0 ? last : first, way > 0 ? 59 : 0);
        }
}

TEST_F(DynamicList, GrowsIntoHiddenSlotsAndWaitsWhileItIsHidden) {
    count = 3;
    game.Step();
    EXPECT_EQ(list.LastRealIndex(), 2);
    list.Object().SetActive(false);
    count = 60;
    fills = 0;
    list.Refresh(false);
    list.MoveTargetPositions(41);
    EXPECT_EQ(fills, 0);
    list.Object().SetActive(true);
    ASSERT_TRUE(list.FindItem(41));
    EXPECT_NEAR(Bottom(41), -ViewLength / 2, 0.1f);
    list.InitScroll();
    ASSERT_TRUE(list.FindItem(0));
    EXPECT_NEAR(Top(0), ViewLength / 2, 0.1f);
}

TEST(ScrollViewBound, CentresAPointWithinItsCustomBounds) {
    for (const auto& [x, fromMiddle] : {std::pair{300.0f, 0.0f}, {900.0f, 150.0f}, {-2000.0f, -1250.0f}}) {
        TestGame game;
        auto& view = MakeView<UIScrollViewBound>(ScrollMovement::Horizontal);
        view.isCustomBound = true;
        view.widget_Bound = &MakeItem(view.Object(), 2000);
        SceneObject& mark = MakeItem(view.Object()).Object();
        mark.place.SetLocalPosition({x, 0, 0});
        view.ScrollToPos(mark.place.Position(), 8);
        game.Steps(90);
        EXPECT_NEAR(InWindow(view, mark).x, fromMiddle, 1) << x;
    }
}

TEST(DotScrollView, PagesItsItemsAndKeepsToTheLastPage) {
    TestGame game;
    ScrollView& view = MakeView(ScrollMovement::Horizontal);
    auto* pages = Create("Pages", &TheUi().Top())->Add<DotScrollView>();
    pages->scrollView = &view;
    pages->page = Create("Page", Create("Content", &view.Object()));
    pages->page->Add<Grid>();
    pages->page->SetActive(false);
    pages->dot = &MakeItem(pages->Object(), 10);
    pages->dot->Object().SetActive(false);
    pages->columns = 5;
    pages->rows = 2;
    std::vector<SceneObject*> items;
    for (int i = 0; i < 25; ++i) items.push_back(&MakeItem(TheUi().Top(), 20).Object());
    pages->Init();
    EXPECT_EQ(pages->PageCount(), 0);
    pages->OnGetItemList = [&] { return items; };
    pages->Init();
    EXPECT_EQ(pages->Object().AllDown<Widget>().size(), 3u);  // the dots

    pages->page->Parent()->Get<CenterOnChild>()->CenterOn(*items[24]->Parent());
    EXPECT_EQ(pages->Page(), 2);
    items.resize(20);
    pages->Repostion();
    game.Steps(30);
    EXPECT_EQ(pages->Object().AllDown<Widget>().size(), 2u);
    EXPECT_NEAR(InWindow(view, *items[10]).x, 0, 1);
}
