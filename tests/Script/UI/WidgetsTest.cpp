// The game's own widgets.
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Framework/KXEvent.h"
#include "Script/UI/Widgets/KXUIPopupInOutAction.h"
#include "Script/UI/Widgets/ObjectActivator.h"
#include "Script/UI/Widgets/Spare/KXFillAmountAction.h"
#include "Script/UI/Widgets/Spare/KXUILockButton.h"
#include "Script/UI/Widgets/Spare/KXUISpriteArrayAnimation.h"
#include "Script/UI/Widgets/Spare/KXUIToggleToActive.h"
#include "Script/UI/Widgets/UIJoystick.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/Ui.h"
#include "tests/Test.h"

namespace {

template<class T> T* MakeWidget(std::string name, int size = 100) {
    SceneObject* object = Create(std::move(name), &TheUi().Top());
    object->Add<engine::Panel>();
    object->Add<Widget>()->SetSize(size, size);
    object->Add<TouchBox>();
    return object->Add<T>();
}

struct Heard : Tracked {
    std::vector<Vec2> moved, turned;
    int ends = 0;
    void OnTouch(Vec2 drag) { moved.push_back(drag); }
    void OnTurn(Vec2 direction) { turned.push_back(direction); }
    void OnEnd() { ++ends; }
    void Listen(UIJoystick& joystick) {
        joystick.eventTouch.Add(Call<&Heard::OnTouch>(this));
        joystick.eventTouchDirection.Add(Call<&Heard::OnTurn>(this));
        joystick.eventTouchEnd.Add(Call<&Heard::OnEnd>(this));
    }
};

}  // namespace

TEST(Widgets, AJoystickTellsOfEveryMovement) {
    TestGame game;
    auto* joystick = MakeWidget<UIJoystick>("Joystick");
    Heard heard;
    heard.Listen(*joystick);
    game.Step();
    Drag(*joystick, {36, 0});
    game.Step();
    ASSERT_EQ(heard.moved.size(), 1u);
    EXPECT_NEAR(heard.moved[0].x, 0.1f, 1e-5f);
    EXPECT_EQ(heard.turned[0], Vec2(1, 0));
    EXPECT_EQ(heard.ends, 1);

    Drag(*joystick, {0, -1});  // the first pixel counts
    game.Step();
    ASSERT_EQ(heard.moved.size(), 2u);
    EXPECT_EQ(heard.turned[1], Vec2(0, -1));

    const Vec2 middle = TheUi().ToPixels(joystick->Place().Position());
    TheTouches().Hear({WindowEvent::TouchDown, 0, middle, {}});
    game.Step();
    joystick->Object().SetActive(false);  // while it is held
    EXPECT_EQ(heard.ends, 3);
    TheTouches().Hear({WindowEvent::TouchUp, 0, middle, {}});
    game.Step();
    EXPECT_EQ(heard.ends, 3);
}

TEST(Widgets, ALockedToggleStaysLocked) {
    TestGame game;
    auto* look = MakeWidget<KXUIToggleToActive>("Bunt");
    SceneObject* object = &look->Object();
    look->m_pToggleComponent = object->Add<Toggle>();
    look->m_pCollider = object->Get<TouchBox>();
    look->m_pTargetToOn = Create("On", object);
    look->m_pTargetToOff = Create("Off", object);
    look->m_pTargetToLock = Create("Lock", object);
    const auto shown = [&] {
        return std::string(look->m_pTargetToOn->ActiveSelf() ? "on " : "") +
               (look->m_pTargetToOff->ActiveSelf() ? "off " : "") + (look->m_pTargetToLock->ActiveSelf() ? "lock" : "");
    };
    look->SetState(ButtonState::Normal);
    game.Steps(2);
    EXPECT_EQ(shown(), "off ");
    Press(*look);
    game.Steps(2);
    EXPECT_EQ(shown(), "on ");
    look->SetState(ButtonState::Disabled);
    Press(*look);
    game.Steps(2);
    EXPECT_EQ(shown(), "lock");
    look->m_pToggleComponent->Set(true);
    game.Steps(2);
    EXPECT_EQ(shown(), "lock");
    look->m_bIsEnableToReset = false;  // shown anew, it is unlocked and keeps its value
    object->SetActive(false);
    object->SetActive(true);
    EXPECT_EQ(shown(), "on ");
    EXPECT_TRUE(look->m_pCollider->Enabled());
    look->m_bIsEnableToReset = true;
}

TEST(Widgets, APopupFadesInAndHidesItself) {
    TestGame game;
    auto* popup = MakeWidget<KXUIPopupInOutAction>("Popup");
    const engine::Panel* panel = popup->Object().Get<engine::Panel>();
    EXPECT_EQ(panel->Alpha(), 0);
    popup->Close(false);  // it still opens
    game.Steps(10);
    EXPECT_EQ(panel->Alpha(), 1);
    popup->Close(false);
    game.Step();
    popup->StopClose();
    game.Steps(10);
    EXPECT_TRUE(popup->Object().ActiveSelf());
    popup->Close(false);
    game.Steps(10);
    EXPECT_FALSE(popup->Object().ActiveSelf());
}

TEST(Widgets, AFillRunsThroughItsPasses) {
    TestGame game;
    auto* fill = MakeWidget<KXFillAmountAction>("Fill");
    fill->m_Sprite = fill->Object().Add<Sprite>();
    fill->m_Label = Create("Text", &fill->Object())->Add<Label>();
    int full = 0, ended = 0;
    fill->m_OnFullAmout = {nullptr, "full", [&] { ++full; }};
    fill->m_actionOneFullAmount = {nullptr, "ended", [&] { ++ended; }};
    fill->StartAction(0.4f, 0.1f, 2, 1, 0);
    EXPECT_EQ(fill->m_Label->Text(), "10%");
    game.Steps(15);
    EXPECT_NEAR(fill->m_Sprite->fill, 0.55f, 0.02f);
    game.Steps(90);
    EXPECT_EQ(full, 2);
    EXPECT_EQ(ended, 3);
    EXPECT_EQ(fill->m_Label->Text(), "40%");
}

TEST(Widgets, OthersComeAndGoInTime) {
    TestGame game;
    game.errorsWanted = true;
    auto* turn = MakeWidget<KXUISpriteArrayAnimation>("Turn");
    for (int i = 0; i < 3; ++i) turn->m_arrAnimationList.emplace_back(Create("Part", &turn->Object()));
    turn->m_fAnimationTime = 2;  // a term of half a second
    turn->Reset();
    std::string course;
    for (int i = 0; i < 5; ++i) {
        game.Steps(15);
        course += std::to_string(std::count_if(turn->m_arrAnimationList.begin(), turn->m_arrAnimationList.end(),
                                               [](const auto& part) { return part->ActiveSelf(); }));
    }
    EXPECT_EQ(course, "12301");

    auto* lock = MakeWidget<KXUILockButton>("Lock");
    lock->Place().SetLocalPosition({300, 0, 0});
    game.Step();
    Press(*lock);
    game.Steps(2);
    EXPECT_FALSE(lock->Object().Get<TouchBox>()->Enabled());
    game.Steps(16);
    EXPECT_TRUE(lock->Object().Get<TouchBox>()->Enabled());

    auto* set = MakeWidget<ObjectActivator>("Set");
    for (int i = 0; i < 3; ++i) set->m_Objects.emplace_back(Create("One", &set->Object()));
    set->ActiveObject(1);
    set->ActiveObject(3);
    EXPECT_TRUE(set->IsActive(1) && !set->IsActive(0) && !set->IsActive(2) && set->CurrentIndex == 1);
    EXPECT_TRUE(game.Logged("ActiveObject Invalidate ObjectActivator Length 3 3 "));
}
