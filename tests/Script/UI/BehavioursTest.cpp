// Anchors, rows, counters, and the small components that templates put on objects.
#include "Script/Framework/Ids/eSoundID.h"
#include "Script/Framework/Single.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "Script/UI/Widgets/AndroidSplitLoadFirstScene.h"
#include "Script/UI/Widgets/AnimEvent.h"
#include "Script/UI/Widgets/AnimationPlayManager.h"
#include "Script/UI/Widgets/CustomSplitProgress.h"
#include "Script/UI/Widgets/KXIntervalMoveAction.h"
#include "Script/UI/Widgets/KXLabelNumberAction.h"
#include "Script/UI/Widgets/KXLabelTypewriter.h"
#include "Script/UI/Widgets/KXRenderUITexture.h"
#include "Script/UI/Widgets/KXUIConnectionAcion.h"
#include "Script/UI/Widgets/LabelLinks.h"
#include "Script/UI/Widgets/UIAnchorEx.h"
#include "Script/UI/Widgets/UIAnimatorController.h"
#include "Script/UI/Widgets/WidgetChangeDepth.h"
#include "Script/UI/Widgets/WidgetLayoutGroup.h"
#include "engine/anim/ClipPlayer.h"
#include "engine/anim/StateAnimator.h"
#include "engine/render/Display.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Label.h"
#include "engine/ui/Tween.h"
#include "engine/ui/Ui.h"
#include "tests/engine/FilesOf.h"

namespace {

template<class T = Widget> T& Make(SceneObject* parent = nullptr) {
    return *Create("Part", parent ? parent : &TheUi().Top())->Add<T>();
}

Widget& MakeBox(SceneObject* parent, Rect r) {
    Widget& box = Make(parent);
    box.SetRect(r);
    return box;
}

void Pass(TestGame& game, float seconds) { game.Steps(ToInt(seconds / Clock::TickLength + 0.5f)); }

void ExpectAt(const Component& part, Vec2 place) {
    EXPECT_NEAR(part.Place().LocalPosition().x, place.x, 0.01f);
    EXPECT_NEAR(part.Place().LocalPosition().y, place.y, 0.01f);
}

const FilesOf& OneSecondClips() {
    static const FilesOf files({{"Clips.tsv", "name\tframes\nOpen\t30\nClose\t30\n"},
                                {"Scenes/Splash.txt", "Splash\n"},
                                {"Scenes/Test.txt", "Test\n"}});
    return files;
}

}  // namespace

TEST(Anchor, KeepsToItsContainerAndToTheScreen) {
    TestGame game;
    auto& inBox = Make<UIAnchor>();
    inBox.container = &MakeBox(nullptr, {0, 0, 100, 50}).Object();
    inBox.side = UIAnchor::Side::TopRight;
    inBox.pixelOffset = {-10, -5};
    inBox.relativeOffset = {-0.5f, 0};
    auto& once = Make<UIAnchor>();
    once.side = UIAnchor::Side::BottomRight;
    once.runOnlyOnce = true;
    auto& overlap = Make<UIAnchorEx>();
    overlap.container = &MakeBox(nullptr, {0, 0, 3000, 100}).Object();
    overlap.side = UIAnchor::Side::Right;
    game.Step();
    ExpectAt(inBox, {40, 45});
    ExpectAt(once, {640, -360});
    ExpectAt(overlap, {640, 50});

    once.pixelOffset = {-24, 0};
    game.Step();
    ExpectAt(once, {640, -360});
    TheDisplay().Resize(3200, 1440);
    game.Step();
    ExpectAt(once, {776, -360});
    ExpectAt(overlap, {800, 50});
}

TEST(LayoutGroup, LinesUpTheShownChildrenAfterItsDelay) {
    TestGame game;
    auto& row = Make<WidgetLayoutGroup>();
    row.spacing = 5;
    row.m_delay = 1;
    row.pivot = Pivot::Right;
    int layouts = 0;
    row.m_onRepositionCallback = {nullptr, "Count", [&] { ++layouts; }};
    Widget &first = MakeBox(&row.Object(), {0, 7, 10, 10}), &hidden = MakeBox(&row.Object(), {0, 0, 20, 10}),
           &last = MakeBox(&row.Object(), {0, 0, 30, 10});
    hidden.Object().SetActive(false);
    game.Step();
    EXPECT_EQ(layouts, 0);
    game.Steps(3);
    EXPECT_EQ(layouts, 1);
    ExpectAt(first, {-40, 12});
    ExpectAt(last, {-15, 5});
}

TEST(SplitProgress, GivesEachSectionItsOwnRange) {
    TestGame game;
    auto& bar = Make<CustomSplitProgress>();
    EXPECT_EQ(bar.GetWidth(50), 0);
    bar.Init({{{0, 0, 0}, 0}, {{1, 0, 0}, 100}, {{4, 0, 0}, 400}}, 200);
    for (const auto& [score, width] : {std::pair{-1, 0}, {50, 25}, {100, 50}, {250, 125}, {400, 200}, {900, 200}})
        EXPECT_EQ(bar.GetWidth(score), width) << score;
    bar.Init({{{0, 0, 0}, 0}, {{2, 0, 0}, 10}, {{4, 0, 0}, 1000}}, 200);
    EXPECT_EQ(bar.GetWidth(10), 100);
}

TEST(Labels, CountersAreStaggeredAndEndOnTheirTotal) {
    TestGame game;
    KXLabelNumberAction::setSerializeDelay();
    std::vector<Label*> labels;
    for (int i = 0; i < 3; ++i) {
        labels.push_back(&Make<Label>());
        auto* counter = labels.back()->Object().Add<KXLabelNumberAction>();
        counter->initial(labels.back(), "{0:N0}");
        counter->setNumber(1200, false);
    }
    Pass(game, 0.5f);
    EXPECT_NEAR(static_cast<double>(*ReadInt(labels[0]->Text())), 480, 2);
    EXPECT_EQ(labels[1]->Text(), "0");
    labels[2]->Object().SetActive(false);
    Pass(game, 0.7f);
    for (const Label* label : labels) EXPECT_EQ(label->Text(), "1,200");
}

TEST(Labels, ACounterHiddenDuringItsPopComesBackAtFullSize) {
    TestGame game;
    auto& counter = Make<KXLabelNumberAction>();
    counter.setNumber(10, true);
    counter.Object().SetActive(false);
    counter.Object().SetActive(true);
    Pass(game, 0.5f);
    EXPECT_NEAR(counter.Place().LocalScale().x, 1, 0.01f);
}

TEST(Labels, TheTypewriterShowsWholeLetters) {
    TestGame game;
    auto& label = Make<Label>();
    auto* writer = label.Object().Add<KXLabelTypewriter>();
    writer->m_fSpeed = 0.2f;
    writer->SetText("홈런!", 75, 1);
    EXPECT_EQ(label.Width(), 800);
    for (const auto& [seconds, text] : {std::pair{0.9f, ""}, {0.2f, "홈"}, {0.2f, "홈런"}, {0.2f, "홈런!"}}) {
        Pass(game, seconds);
        EXPECT_EQ(label.Text(), text);
    }
}

TEST(Labels, OnlySecureLinksOpen) {
    TestGame game;
    game.errorsWanted = true;
    for (const char* target : {"http://example.com", "o|file:///etc/passwd", "o|", ""})
        EXPECT_FALSE(LabelLinks::Open(target)) << target;
    EXPECT_TRUE(LabelLinks::Open("o|https://example.com"));
}

TEST(Labels, BecomeTexturesOneAFrame) {
    TestGame game;
    KXRenderUITexture::MakeInstance();
    auto& label = Make<Label>();
    label.SetSize(200, 40);
    label.SetText("[b]Safe[/b]");
    std::vector<std::shared_ptr<Texture>> made;
    const MakeTextureInfo::Done keep{nullptr, "Keep", [&](SceneObject*, auto texture) { made.push_back(texture); }};
    for (int i = 0; i < 2; ++i) KXRenderUITexture::Instance()->GetRenderTexture(label, keep);
    game.Step();
    ASSERT_EQ(made.size(), 1u);
    EXPECT_EQ(std::pair(made[0]->width, made[0]->height), std::pair(200, 45));
    EXPECT_GT(std::count(made[0]->rgba.begin(), made[0]->rgba.end(), std::byte{255}), 400);
}

TEST(ChangeDepth, MovesItsGroupAndPutsItBack) {
    TestGame game;
    Widget& standard = Make();
    auto* group = standard.Object().Add<WidgetChangeDepth>();
    std::vector<Widget*> members;
    for (int depth : {3, 5, 9}) members.emplace_back(&Make(&standard.Object()))->depth = depth;
    const auto depths = [&] { return std::vector{members[0]->depth, members[1]->depth, members[2]->depth}; };
    group->SetDepth(50);
    EXPECT_EQ(depths(), (std::vector{50, 52, 56}));
    group->ResetDepth();
    EXPECT_EQ(depths(), (std::vector{3, 5, 9}));
    EXPECT_EQ(standard.depth, 50);
}

TEST(Movements, TweenGroupsPlayInTheOrderOfTheirNumbers) {
    TestGame game;
    auto& chain = Make<KXUIConnectionAcion>();
    std::vector<int> ended;
    for (int group : {2, 0, 5}) {
        auto& tween = Make<TweenScale>(&chain.Object());
        tween.SetEnabled(false);
        tween.group = group;
        tween.duration = 0.2f;
        tween.onFinished.Add({nullptr, "Note", [&ended, group] { ended.push_back(group); }});
    }
    chain.ActionStart();
    Pass(game, 2);
    EXPECT_EQ(ended, (std::vector{0, 2, 5}));
}

TEST(Movements, AnIntervalMoveJumpsBackAtItsEnd) {
    TestGame game;
    auto& mover = Make<KXIntervalMoveAction>();
    mover.m_IntervalVector = {10, 0, 0};
    mover.m_EndPositon = {30, 0, 0};
    mover.m_fSpeed = 0.19f;
    for (float x : {10, 20, 0, 10}) {
        Pass(game, 0.2f);
        ExpectAt(mover, {x, 0});
    }
}

TEST(Clips, APlayCountsOnlyShownTimeAndEndsWithItsScene) {
    TestGame game(1, OneSecondClips().content);
    auto& player = Make<ClipPlayer>();
    int ends = 0;
    const Callback<> count{nullptr, "Count", [&] { ++ends; }};
    AnimationPlayManager::Instance()->Play_Animation(&player, "Open", count);
    Pass(game, 0.4f);
    player.Object().SetActive(false);
    Pass(game, 2);
    player.Object().SetActive(true);
    Pass(game, 0.5f);
    EXPECT_EQ(ends, 0);
    EXPECT_TRUE(player.Playing("Open"));
    Pass(game, 0.2f);
    EXPECT_EQ(ends, 1);

    TheScenes().Keep(TheUi().Top());
    AnimationPlayManager::Instance()->Play_Animation(&player, "Open", count);
    Single::Scene()->GoTo(eSceneType::Test);
    Pass(game, 2);
    EXPECT_EQ(ends, 1);
}

TEST(Clips, AnAwaitedStateEndsOrIsReplaced) {
    TestGame game(1, OneSecondClips().content);
    auto* controller = Make<StateAnimator>().Object().Add<UIAnimatorController>();
    const Answer<bool> first = controller->PlayAsync("Open"), second = controller->PlayAsync("Close");
    const Answer<bool> other = controller->WaitPlayDone("Open"), same = controller->WaitPlayDone("Close");
    Pass(game, 0.5f);
    EXPECT_FALSE(second.Done() || same.Done());
    Pass(game, 0.7f);
    for (const auto& [answer, ended] : {std::pair{first, false}, {second, true}, {other, false}, {same, true}}) {
        ASSERT_TRUE(answer.Done());
        EXPECT_EQ(*answer.Value(), ended);
    }
}

TEST(Clips, TheirSoundsAreRemembered) {
    TestGame game;
    auto& events = Make<AnimEvent>();
    events.PlaySound("Soundeffect_effect_shard_up_01");
    EXPECT_TRUE(events.IsPlaySound(eSoundID::Soundeffect_effect_shard_up_01));
    events.ClearEvent();
    EXPECT_FALSE(events.IsPlaySound(eSoundID::Soundeffect_effect_shard_up_01));
}

TEST(FirstScene, ComplainsUntilTheExpansionFileIsThere) {
    TestGame game(1, OneSecondClips().content);
    auto& loader = Make<AndroidSplitLoadFirstScene>();
    loader.label = &Make<Label>();
    loader.label->oneLine = true;
    loader.dataPath = "main.OBB";
    Pass(game, 10.5f);
    EXPECT_TRUE(loader.label->Text().starts_with("There is an installation error"));
    loader.dataPath = "main.obb";
    game.Steps(5);
    EXPECT_EQ(TheScenes().Active(), "Splash");
}
