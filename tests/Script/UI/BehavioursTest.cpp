// Anchors, rows, counters, and the small components that templates put on objects.
#include "Script/Framework/Ids/eSoundID.h"
#include "Script/Framework/Single.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "Script/UI/Controls/Control_3DUniform.h"
#include "Script/UI/Widgets/CustomSplitProgress.h"
#include "Script/UI/Widgets/KXLabelNumberAction.h"
#include "Script/UI/Widgets/LabelLinks.h"
#include "Script/UI/Widgets/Spare/AndroidSplitLoadFirstScene.h"
#include "Script/UI/Widgets/Spare/AnimEvent.h"
#include "Script/UI/Widgets/Spare/AnimationPlayManager.h"
#include "Script/UI/Widgets/Spare/BlinkObject.h"
#include "Script/UI/Widgets/Spare/ChangeObject.h"
#include "Script/UI/Widgets/Spare/DontDestroyController.h"
#include "Script/UI/Widgets/Spare/DragObject.h"
#include "Script/UI/Widgets/Spare/KXButtonPressDelayCall.h"
#include "Script/UI/Widgets/Spare/KXColorController.h"
#include "Script/UI/Widgets/Spare/KXIntervalMoveAction.h"
#include "Script/UI/Widgets/Spare/KXLabelEx.h"
#include "Script/UI/Widgets/Spare/KXLabelTypewriter.h"
#include "Script/UI/Widgets/Spare/KXRenderUITexture.h"
#include "Script/UI/Widgets/Spare/KXShaderWidget.h"
#include "Script/UI/Widgets/Spare/KXTextureOffset.h"
#include "Script/UI/Widgets/Spare/KXUIAnimationEventController.h"
#include "Script/UI/Widgets/Spare/KXUIAnimationStarter.h"
#include "Script/UI/Widgets/Spare/KXUICheckBoxComponent.h"
#include "Script/UI/Widgets/Spare/KXUIChildrenAlpha.h"
#include "Script/UI/Widgets/Spare/KXUIConnectionAcion.h"
#include "Script/UI/Widgets/Spare/KXUIMeDrag.h"
#include "Script/UI/Widgets/Spare/KXUISpriteAutoController.h"
#include "Script/UI/Widgets/Spare/KXUITweenInverseRotate.h"
#include "Script/UI/Widgets/Spare/KXUITweenPingPongAlpha.h"
#include "Script/UI/Widgets/Spare/KXUITweenSpriteSize.h"
#include "Script/UI/Widgets/Spare/KXUITween_HomeButton.h"
#include "Script/UI/Widgets/Spare/MoveDirRotation.h"
#include "Script/UI/Widgets/Spare/MultiSpriteButton.h"
#include "Script/UI/Widgets/Spare/RendererActiveTimer.h"
#include "Script/UI/Widgets/Spare/RotateObject.h"
#include "Script/UI/Widgets/Spare/UIAnchorEx.h"
#include "Script/UI/Widgets/Spare/UIButtonEx.h"
#include "Script/UI/Widgets/Spare/UISpriteAnimationEx.h"
#include "Script/UI/Widgets/Spare/UISpriteGrayScale.h"
#include "Script/UI/Widgets/Spare/UIWidgetEx.h"
#include "Script/UI/Widgets/Spare/WidgetChangeDepth.h"
#include "Script/UI/Widgets/UIAnimatorController.h"
#include "Script/UI/Widgets/UIWrapContent.h"
#include "Script/UI/Widgets/WidgetLayoutGroup.h"
#include "engine/anim/ClipPlayer.h"
#include "engine/anim/StateAnimator.h"
#include "engine/render/Display.h"
#include "engine/render/Renderer.h"
#include "engine/render/Texture.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Template.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/Toggle.h"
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

TEST(Movements, FadesAndSizesFollowTheirTimes) {
    TestGame game;
    auto& pulse = Make<Widget>();  // in and out within a second
    pulse.Object().Add<KXUITweenPingPongAlpha>()->StartTweenPingPongAlpha();
    auto& flash = Make<Widget>();
    flash.Object().Add<KXUITween_HomeButton>()->OnUIEventTweenAlpha();
    auto& bar = Make<Sprite>();
    auto* size = bar.Object().Add<KXUITweenSpriteSize>();
    size->m_spriteTarget = &bar;
    size->m_fSizeFrom = 100;
    size->m_fSizeTo = 200;
    size->m_fTime = 1;
    size->StartTweenSize();
    auto& group = Make<TweenPosition>();
    group.duration = 1;
    Widget& member = Make(&group.Object());
    group.Object().Add<KXUIChildrenAlpha>()->Reset();

    Pass(game, 0.3f);
    EXPECT_NEAR(pulse.Alpha(), 0.6f, 0.1f);
    EXPECT_NEAR(flash.Alpha(), 0.4f, 0.1f);
    EXPECT_NEAR(flash.Place().LocalScale().x, 1.3f, 0.05f);
    EXPECT_NEAR(bar.Width(), 130, 4);
    EXPECT_NEAR(member.Alpha(), 0.7f, 0.05f);
    Pass(game, 0.8f);
    for (const Widget* gone : {&pulse, &flash, &member}) EXPECT_NEAR(gone->Alpha(), 0, 0.01f);
    EXPECT_EQ(bar.Width(), 200);
}

TEST(Movements, ABlinkingObjectWaitsAndThenTakesItsTurns) {
    TestGame game;
    auto& blink = Make<BlinkObject>();
    blink.Object().SetActive(false);
    blink.m_Target = &Make().Object();
    blink.m_DelayStart = 1;
    blink.m_EnableDuration = 0.5f;
    blink.m_DisableDuration = 0.3f;
    blink.Object().SetActive(true);
    for (const auto& [seconds, shown] : {std::pair{0.8f, false}, {0.4f, true}, {0.4f, false}, {0.4f, true}}) {
        Pass(game, seconds);
        EXPECT_EQ(blink.m_Target->ActiveSelf(), shown);
    }
}

TEST(Movements, ObjectsTurnWithTheirWayOrAgainstTheirParent) {
    TestGame game;
    auto& flier = Make<MoveDirRotation>();
    const auto forward = [&] { return flier.Place().Rotation() * Vec3{0, 0, 1}; };
    for (const float lookedBack : {0.0f, 0.0f, -1.0f}) {  // shorter ways add up
        flier.Place().SetPosition(flier.Place().Position() + Vec3{0.04f, 0, 0});
        game.Step();
        EXPECT_NEAR(forward().x, lookedBack, 0.01f);
    }
    Widget& wheel = Make();
    auto& upright = Make<KXUITweenInverseRotate>(&wheel.Object());
    upright.m_trTarget = &wheel.Object();
    wheel.Place().SetLocalEuler({0, 0, 70});
    game.Step();
    EXPECT_NEAR((upright.Place().Rotation() * Vec3{1, 0, 0}).x, 1, 0.001f);
}

TEST(Behaviours, AnswerTheFinger) {
    TestGame game;
    Widget& page = Make();
    page.Object().Add<Panel>();
    const auto touchable = [&](Vec2 at) -> SceneObject& {
        Widget& widget = MakeBox(&page.Object(), {at.x, at.y, 60, 60});
        widget.Object().Add<TouchBox>();
        return widget.Object();
    };
    auto* dragged = touchable({-30, -30}).Add<KXUIMeDrag>();
    dragged->m_Cliping = true;
    dragged->m_LeftTop = {-100, 50};
    dragged->m_RightBottom = {100, -50};
    auto* turned = touchable({300, 100}).Add<RotateObject>();
    turned->tf_Object = &Make().Object();
    SceneObject& held = touchable({-400, 100});
    auto* button = held.Add<Button>();
    auto* hold = held.Add<KXButtonPressDelayCall>();
    hold->m_pButton = button;
    int calls = 0;
    hold->onPress.Add({nullptr, "Count", [&] { ++calls; }});
    game.Step();

    auto* mover = touchable({-300, 100}).Add<DragObject>();
    mover->target = &Make<UIWidgetEx>(&page.Object()).Object();
    mover->share = {1, 0.5f, 0};
    game.Step();

    Drag(*dragged, {130, 80});
    game.Step();
    ExpectAt(*dragged, {100, 50});
    for (const bool paused : {true, false}) {
        DragObject::CompellingPause() = paused;
        Drag(*mover, {40, 20});
        game.Step();
    }
    ExpectAt(*mover->target->Get<UIWidgetEx>(), {40, 10});
    Drag(*turned, {40, 25});
    game.Step();
    EXPECT_NEAR(std::remainder(turned->tf_Object->place.LocalEuler().y + 40, 360), 0, 0.01f);
    button->SetState(ButtonState::Pressed);
    game.Steps(4);
    EXPECT_GE(calls, 2);
    button->SetState(ButtonState::Normal);
    const int before = calls;
    game.Steps(2);
    EXPECT_EQ(calls, before);
}

TEST(Behaviours, ASheenSlidesAsItIsTilted) {
    TestGame game;
    auto& sheen = Make<KXShaderWidget>();
    sheen.Place().SetLocalPosition({10, 0, 0});
    sheen.rotation = {30, 270, 0};
    game.Step();
    ExpectAt(sheen, {10, 0});
    sheen.isRotationTest = true;
    game.Step();
    ExpectAt(sheen, {40, -60});
}

TEST(Behaviours, PicturesAndFilmsAreChangedByName) {
    TestGame game(1, TestContent());
    auto& change = Make<ChangeObject>();
    change.m_texture = &Make<TextureWidget>();
    change.m_video = Instantiate(Template::FromContent("UI/Prefab/Control/Control_3DUniform"), &TheUi().Top())
                         ->Get<Control_3DUniform>();
    change.Set_Texture("Lantern");
    EXPECT_EQ(change.m_texture->texture ? change.m_texture->texture->name : "", "");
    change.m_pictures = "emblem_{0}";
    change.Set_Texture("Lantern");
    EXPECT_EQ(change.m_texture->texture ? change.m_texture->texture->name : "", "emblem_lantern");
    change.Set_Video("101");
    game.Steps(2);
    EXPECT_NE(change.m_video->PlayingClip(), "");
}

TEST(Behaviours, ButtonsAndLabelsChangeTheirLooks) {
    TestGame game;
    auto& sprite = Make<Sprite>();
    auto* button = sprite.Object().Add<MultiSpriteButton>();
    SceneObject &ready = Make().Object(), &over = Make().Object();
    button->groups = {{}, {}};
    button->groups[0].name = "Play";
    button->groups[0].normal = "Play";
    button->groups[0].objects = {&ready};
    button->groups[1].name = "Result";
    button->groups[1].normal = "Cards";
    button->groups[1].disabled = "Lock";
    button->groups[1].objects = {&over};
    button->SetState(ButtonState::Disabled);
    button->Set("Result");
    EXPECT_EQ(sprite.sprite, "Lock");
    EXPECT_TRUE(over.ActiveSelf() && !ready.ActiveSelf());
    button->Set("Play");
    EXPECT_EQ(sprite.sprite, "Play");

    auto* grey = sprite.Object().Add<UISpriteGrayScale>();
    EXPECT_EQ(sprite.grey, 1);
    grey->SetEnabled(false);
    EXPECT_EQ(sprite.grey, 0);

    auto& label = Make<KXLabelEx>();
    auto* coin = Make<Sprite>().Object().Add<UISpriteAnimationEx>();
    auto& frames = *coin->Object().Get<Sprite>();
    frames.atlas = std::make_shared<Atlas>();
    for (const char* name : {"coin_2", "coin_1", "gem_1"}) frames.atlas->sprites[name];
    coin->ResetFramerate(10, "coin_");
    EXPECT_EQ(frames.sprite, "coin_1");
    Pass(game, 0.12f);
    EXPECT_EQ(frames.sprite, "coin_2");

    auto* tinting = Make<UIButtonEx>().Object().Get<UIButtonEx>();
    tinting->extras.resize(1);
    tinting->extras[0].widget = &label;
    tinting->extras[0].pressed = {0, 0, 1, 1};
    tinting->SetState(ButtonState::Pressed);
    EXPECT_EQ(label.color, Color(0, 0, 1, 1));

    label.mLabel_Shadow = &Make<Label>(&label.Object());
    label.SetText("Safe");
    label.Set_ShadowText(Vec2{3, -4});
    EXPECT_EQ(label.shadow_text(), "Safe");
    ExpectAt(*label.mLabel_Shadow, {3, -4});
    label.Set_ShadowText("");
    EXPECT_FALSE(label.mLabel_Shadow->Object().ActiveSelf());
}

TEST(Behaviours, TemplatesBindTheirHandlers) {
    TestGame game;
    const SceneObject& page = *Instantiate(*Template::Read("Page", R"(Page | + Panel
    Row | + KXUICheckBoxComponent | + KXUIAnimationEventController | m_eventAnimationEvent = On_Click
        GoButton
        GoON | active = false
    Words | + Toggle | + KXLabelColor | onChange = ToggleLabelColor | m_PressColor = 0 0 0 1
        Caption | + Label
    Pop | + KXUITweenStarter | m_pTweenScale = Ball
        Ball | + TweenScale | to = 2 2 2 | duration = 0.2
)"),
                                           &TheUi().Top());
    auto& row = *page.Below("Row")->Get<KXUICheckBoxComponent>();
    auto& events = *row.Object().Get<KXUIAnimationEventController>();
    events.SetEvent_2();  // there is no second one
    EXPECT_FALSE(row.IsChecked());
    events.SetEvent_1();
    EXPECT_TRUE(row.IsChecked());
    game.Step();
    const Label& caption = *page.Below("Caption")->Get<Label>();
    page.Below("Words")->Get<Toggle>()->Set(true);
    EXPECT_EQ(caption.color, Color(0, 0, 0, 1));
    page.Below("Words")->Get<Toggle>()->Set(false);
    EXPECT_EQ(caption.color, Color());
    Pass(game, 0.3f);
    EXPECT_NEAR(page.Below("Ball")->place.LocalScale().x, 2, 0.01f);
}

TEST(Behaviours, KeepAMeshInItsColourAndShowItLater) {
    TestGame game;
    auto& renderer = Make<Renderer>();
    const auto shared = std::make_shared<Material>();
    shared->Set("_Color", Vec4{1, 1, 1, 1});
    renderer.SetMaterials({shared});
    auto* colour = renderer.Object().Add<KXColorController>();
    colour->m_pRenderer = &renderer;
    colour->m_strColorProperty = "_Color";
    colour->m_pColor = {1, 0, 0, 1};
    colour->m_bIsEnable = true;
    renderer.Object().Add<KXTextureOffset>()->offeset = {0.5f, 0.25f};
    auto& timer = Make<RendererActiveTimer>();
    timer.Object().SetActive(false);
    timer.targetRenderer = &renderer;
    timer.Object().SetActive(true);
    EXPECT_FALSE(renderer.Enabled());
    game.Steps(2);
    EXPECT_TRUE(renderer.Enabled());
    EXPECT_EQ(colour->GetColor(), Color(1, 0, 0, 1));
    EXPECT_EQ(renderer.Materials().front()->offset, Vec2(0.5f, 0.25f));
    EXPECT_EQ(shared->GetVector("_Color"), Vec4(1, 1, 1, 1));
}

TEST(Behaviours, TheItemInTheMiddleOfAWheelIsTheLargest) {
    TestGame game;
    Widget& view = Make();
    auto* panel = view.Object().Add<Panel>();
    panel->clipping = Clipping::Soft;
    panel->SetClipRegion({0, 0, 400, 100});
    view.Object().Add<ScrollView>();
    auto& list = Make<UIWrapContent>(&view.Object());
    std::vector<Sprite*> items;
    for (int i = 0; i < 2; ++i) {
        items.push_back(&Make<Sprite>(&list.Object()));
        items.back()->Object().Add<KXUISpriteAutoController>();
    }
    game.Steps(2);
    for (const auto& [item, scale, alpha, depth] : {std::tuple{0, 1.1f, 1.0f, 1}, {1, 1.0f, 0.2f, 0}}) {
        const Sprite& shown = *items[static_cast<size_t>(item)];
        EXPECT_NEAR(shown.Place().LocalScale().x, scale, 0.001f);
        EXPECT_NEAR(shown.Alpha(), alpha, 0.001f);
        EXPECT_EQ(shown.depth, depth);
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
    const Ref<SceneObject> kept = Create("Kept"), left = Create("Left");
    kept->Add<DontDestroyController>();
    AnimationPlayManager::Instance()->Play_Animation(&player, "Open", count);
    Single::Scene()->GoTo(eSceneType::Test);
    Pass(game, 2);
    EXPECT_EQ(ends, 1);
    EXPECT_TRUE(kept && !left);
}

TEST(Clips, AStarterBeginsAnewEachTimeItIsShown) {
    TestGame game(1, OneSecondClips().content);
    auto& player = Make<ClipPlayer>();
    player.defaultClip = "Open";
    auto& starter = Make<KXUIAnimationStarter>();
    starter.m_pAnimation = &player;
    for (int i = 0; i < 2; ++i) {
        starter.Object().SetActive(false);
        EXPECT_FALSE(player.Playing("Open"));
        starter.Object().SetActive(true);
        Pass(game, 0.5f);
        ASSERT_TRUE(player.Playing("Open"));
        EXPECT_NEAR(player.State("Open")->time, 0.5f, 0.1f);
    }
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
