#include "engine/render/Display.h"
#include "engine/render/Theme.h"
#include "engine/scene/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/Clipboard.h"
#include "engine/ui/Grid.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/MarkUp.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Screen.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Spring.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/Tween.h"
#include "engine/ui/Ui.h"
#include "tests/Test.h"

namespace ui_tests {

struct WelcomeUI : Screen {
    Ref<Label> title;
    Ref<Button> m_Start;
    std::string calls;
    void OnClick_Start() { calls += "start;"; }
    void OnClickNews() { calls += "news;"; }
    FIELDS(title, m_Start)
    METHODS(OnClick_Start, OnClickNews)
};

struct Stage : TestGame {  // a panel under the root, and widgets on it that can be touched
    SceneObject& top = TheUi().Top();
    SceneObject* panel = PanelOn(top, 0);

    static SceneObject* PanelOn(SceneObject& parent, int depth) {
        SceneObject* object = Create("Panel", &parent);
        object->Add<Panel>()->depth = depth;
        return object;
    }
    static ScrollView* ListOn(SceneObject& parent, Vec4 window, ScrollMovement movement = ScrollMovement::Vertical) {
        SceneObject* object = PanelOn(parent, 1);
        object->Get<Panel>()->clipping = Clipping::Soft;
        object->Get<Panel>()->SetClipRegion(window);
        auto* view = object->Add<ScrollView>();
        view->movement = movement;
        return view;
    }
    static Sprite* Box(SceneObject* parent, Vec2 at, int width, int height, int depth = 0) {
        SceneObject* object = Create("Box", parent);
        object->place.SetLocalPosition({at.x, at.y, 0});
        auto* sprite = object->Add<Sprite>();
        sprite->SetSize(width, height);
        sprite->depth = depth;
        object->Add<TouchBox>();
        return sprite;
    }
    static Button* ButtonOn(Sprite* box, std::function<void()> clicked) {
        auto* button = box->Object().Add<Button>();
        button->onClick.Add({nullptr, "clicked", std::move(clicked)});
        return button;
    }
};

// ---- layout

TEST(Ui, ContentIsKeptInAnArea) {
    const struct {
        float low, high, from, to, offset;
    } cases[] = {
        {-10, 90, 0, 50, 0}, {-10, 30, 0, 50, 10}, {30, 60, 0, 50, -10}, {20, 100, 0, 50, -20}, {0, 50, 0, 50, 0}};
    for (const auto& c : cases) EXPECT_FLOAT_EQ(ConstrainAxis(c.low, c.high, c.from, c.to), c.offset) << c.low;
}

TEST(Ui, GridsAndTablesPlaceTheirChildren) {
    Stage stage;
    auto* grid = Create("Grid", stage.panel)->Add<Grid>();
    std::vector<SceneObject*> items;
    for (int i = 0; i < 6; ++i) items.push_back(&Stage::Box(&grid->Object(), {}, 20 + 10 * i, 10)->Object());
    items[5]->SetActive(false);
    grid->cellWidth = 100;
    grid->cellHeight = 50;
    const struct {
        Arrangement arrangement;
        int line;
        Pivot pivot;
        Vec3 fifth;
    } cases[] = {{Arrangement::Horizontal, 3, Pivot::TopLeft, {100, -50, 0}},
                 {Arrangement::Vertical, 3, Pivot::TopLeft, {100, -50, 0}},
                 {Arrangement::Horizontal, 0, Pivot::Center, {200, 0, 0}},
                 {Arrangement::Horizontal, 2, Pivot::BottomRight, {-100, 0, 0}}};
    for (const auto& c : cases) {
        grid->arrangement = c.arrangement;
        grid->maxPerLine = c.line;
        grid->pivot = c.pivot;
        grid->Reposition();
        EXPECT_EQ(items[4]->place.LocalPosition(), c.fifth) << NameOf(c.pivot);
    }
    auto* table = Create("Table", stage.panel)->Add<Table>();
    for (SceneObject* item : items) item->SetParent(&table->Object(), false);
    table->columns = 2;
    table->padding = {5, 2};
    stage.Step();  // it lays out by itself; widths 20 30 | 40 50 | 60
    EXPECT_EQ(items[0]->place.LocalPosition(), (Vec3{15, -7, 0}));
    EXPECT_EQ(items[3]->place.LocalPosition(), (Vec3{70 + 5 + 25, -14 - 7, 0}));
    EXPECT_EQ(items[4]->place.LocalPosition(), (Vec3{35, -35, 0}));
}

TEST(Ui, SidesFollowOthers) {
    Stage stage;
    Sprite* bar = Stage::Box(stage.panel, {300, 0}, 50, 40);
    bar->Object().SetActive(false);
    bar->left = {};
    bar->left.target = bar->right.target = bar->top.target = stage.panel;
    bar->left.offset = 24;
    bar->right.relative = bar->top.relative = 1;
    bar->right.offset = bar->top.offset = -24;
    bar->Object().SetActive(true);
    EXPECT_EQ(bar->Width(), 1280 - 48);
    EXPECT_EQ(bar->Height(), 40);
    EXPECT_FLOAT_EQ(bar->LocalRect().y + bar->Place().LocalPosition().y, 360 - 24 - 40);
    TheDisplay().Resize(1600, 720);
    stage.Step();
    EXPECT_EQ(bar->Width(), 1600 - 48);
    EXPECT_FLOAT_EQ(bar->Object().Get<TouchBox>()->Size().x, 1600 - 48);
}

// ---- labels

TEST(Ui, LabelsMeasureAtOnce) {
    Stage stage;
    auto* label = Create("Label", stage.panel)->Add<Label>();
    int resized = 0;
    label->onResize.Add({nullptr, "resized", [&] { ++resized; }});
    label->overflow = Overflow::GrowHeight;
    label->SetSize(200, 10);
    label->SetText("One");
    const int one = label->Height();
    label->SetText("One\nand two\nand three");
    EXPECT_GT(label->Height(), 2.5f * static_cast<float>(one));
    EXPECT_EQ(label->Width(), 200);
    EXPECT_EQ(resized, 3);
    label->overflow = Overflow::Grow;
    label->SetText("경기를 떠나시겠습니까?");
    const int wide = label->Width();
    label->SetText("[b][ff0000]경기를[-][/b] 떠나시겠습니까?");
    EXPECT_EQ(label->Width(), wide);  // codes take no room
    label->overflowWidth = wide / 2 + 20;
    EXPECT_EQ(label->Height(), 59);  // two lines
    label->overflow = Overflow::Shrink;
    label->SetSize(60, 30);
    EXPECT_LT(label->ShownSize(), 25);
    EXPECT_LE(label->TextSize().x, 60.5f);
}

TEST(Ui, MarkUp) {
    const struct {
        std::string text, shown;
    } cases[] = {{"[b][ffffff]5[-][/b]", "5/b#ffffff"},
                 {"a[ff0000]b[b]c[-]d[-]e", "a|b#ff0000|c/b#ff0000|d#ff0000|e"},
                 {"[i]x[u]y[/i]z", "x/i|y/iu|z/u"},
                 {"[Enter] [url=https://a.b]here[/url]!", "[Enter] |here@https://a.b|!"},
                 {Harmless("[ff0000]Bob[-] [Ace]"), "[ff0000]Bob[-] [Ace]"},
                 {"open [", "open ["}};
    for (const auto& c : cases) {
        std::string shown;
        for (const TextSpan& s : ReadMarkUp(c.text)) {
            if (s.text.empty()) continue;
            const std::string styles =
                std::string(s.bold ? "b" : "") + (s.italic ? "i" : "") + (s.underline ? "u" : "");
            shown += (shown.empty() ? "" : "|") + s.text + (styles.empty() ? "" : "/" + styles);
            if (s.color) shown += *s.color == Color::Hex(0xffffff) ? "#ffffff" : "#ff0000";
            if (!s.link.empty()) shown += "@" + s.link;
        }
        EXPECT_EQ(shown, c.shown);
    }
}

// ---- touches

TEST(Ui, TheTopmostShownBoxIsTouched) {
    Stage stage;
    SceneObject* window = Stage::PanelOn(*stage.panel, 1);
    window->Get<Panel>()->clipping = Clipping::Soft;
    window->Get<Panel>()->SetClipRegion({0, 0, 200, 200});
    SceneObject* inner = Stage::PanelOn(*window, 2);  // cut by the window above it
    inner->Get<Panel>()->clipping = Clipping::Soft;
    inner->Get<Panel>()->SetClipRegion({0, 0, 400, 100});
    const Sprite* back = Stage::Box(stage.panel, {}, 1000, 600, 50);
    const Sprite* low = Stage::Box(window, {0, 60}, 300, 150, 3);
    const Sprite* high = Stage::Box(inner, {60, 0}, 300, 300);
    Stage::Box(inner, {60, 0}, 300, 300)->Object().SetActive(false);
    const struct {
        Vec2 at;
        const Widget* touched;
    } cases[] = {{{50, 0}, high},  {{50, 60}, low}, {{120, 0}, back},
                 {{0, 110}, back}, {{-95, 0}, low}, {{600, 0}, nullptr}};
    for (const auto& c : cases) {
        const Vec2 pixels = c.at + Vec2{640, 360};
        EXPECT_EQ(TheTouches().Under(pixels), c.touched ? &c.touched->Object() : nullptr) << c.at.x << " " << c.at.y;
    }
    EXPECT_EQ(inner->Get<Panel>()->Outside(*back), (Vec2{}));
    EXPECT_EQ(inner->Get<Panel>()->Outside(inner->place.ToWorld({-230, 70, 0})), (Vec2{-30, -20}));
    Sprite* hidden = Stage::Box(window, {0, 140}, 20, 20);
    hidden->hideOffScreen = true;
    EXPECT_FALSE(hidden->Visible());
    window->Get<Panel>()->Slide({0, -60});  // the window stands still, the content moves
    EXPECT_TRUE(hidden->Visible());
}

TEST(Ui, ClicksDragsAndReleasesElsewhere) {
    Stage stage;
    Sprite* box = Stage::Box(stage.panel, {}, 100, 60);
    Sprite* other = Stage::Box(stage.panel, {300, 0}, 100, 60);
    std::string heard;
    Button* button = Stage::ButtonOn(box, [&] { heard += TheUi().clicking ? "click " : "? "; });
    button->onState.Add({nullptr, "state", [&](ButtonState s) { heard += NameOf(s) + " "; }});
    TheTouches().onPress.Add({nullptr, "press", [&](SceneObject* o, bool begins) {
                                  heard += begins ? "down " : "up ";
                                  EXPECT_EQ(o, &box->Object());
                              }});
    const auto hears = [&](const char* expected) {
        stage.Step();
        EXPECT_EQ(heard, expected);
        heard.clear();
    };
    const Color dress = box->color = Color::Hex(0xc8283c);  // given after the button was made, which has no colours
    Press(*box);
    hears("down Pressed up Normal click ");
    EXPECT_EQ(box->color, dress);
    Drag(*box, {300, 0});  // released over the other
    hears("down Pressed up Normal ");
    Drag(*box, {30, 0});  // far enough to be no click
    hears("down Pressed up Normal ");
    button->SetState(ButtonState::Pressed);
    button->SetEnabled(true);  // as it is already
    hears("Pressed ");
    button->SetState(ButtonState::Disabled);
    Press(*box);
    hears("Disabled down up click ");  // only drawn so
    button->SetEnabled(false);
    Press(*box);
    hears("down up ");
    button->SetEnabled(true);
    TheUi().cameras.front()->SetInput(false);
    Press(*box);
    hears("Normal ");
    EXPECT_TRUE(other->Visible());
}

TEST(Ui, HandlersMayHideAndDestroy) {
    Stage stage;
    int menus = 0, clicks = 0;
    SceneObject* menu = Create("Menu", stage.panel);
    menu->SetActive(false);
    Sprite* opener = Stage::Box(stage.panel, {}, 100, 60);
    Stage::ButtonOn(opener, [&] {  // closes at the next press elsewhere, not at its own
        menu->SetActive(true);
        TheTouches().onPress.Add({menu, "close", [&](SceneObject*, bool) {
                                      menu->SetActive(false);
                                      ++menus;
                                  }});
    });
    Press(*opener);
    stage.Step();
    EXPECT_TRUE(menu->ActiveSelf());
    Press(*Stage::Box(stage.panel, {0, 200}, 10, 10));
    stage.Step();
    EXPECT_FALSE(menu->ActiveSelf());
    Destroy(menu);
    EXPECT_EQ(menus, 2);

    Sprite* doomed = Stage::Box(stage.panel, {300, 0}, 100, 60);
    Button* button = Stage::ButtonOn(doomed, [&] {
        Destroy(&doomed->Object());
        ++clicks;
    });
    button->onClick.Add({nullptr, "second", [&] { ++clicks; }});  // the list runs over a copy
    Press(*doomed);
    stage.Step();
    EXPECT_EQ(clicks, 2);
    EXPECT_FALSE(TheUi().clicking);

    Sprite* shy = Stage::Box(stage.panel, {-300, 0}, 100, 60);
    Button* pressed = Stage::ButtonOn(shy, [&] { ++clicks; });
    TheTouches().Hear({WindowEvent::TouchDown, 0, {340, 360}, {}});
    stage.Step();
    EXPECT_EQ(pressed->State(), ButtonState::Pressed);
    shy->Object().SetActive(false);
    TheTouches().Hear({WindowEvent::TouchUp, 0, {340, 360}, {}});
    stage.Step();
    shy->Object().SetActive(true);
    EXPECT_EQ(pressed->State(), ButtonState::Normal);
    EXPECT_EQ(clicks, 2);

    stage.exceptionsWanted = true;  // a failing handler stops only itself
    pressed->onClick.Set({nullptr, "fails", [] { throw std::runtime_error("no"); }});
    pressed->onClick.Add({nullptr, "goes on", [&] { ++clicks; }}, true);
    for (int i = 0; i < 2; ++i) {
        Press(*shy);
        stage.Step();
    }
    EXPECT_EQ(clicks, 3);  // the second was for once
    EXPECT_TRUE(stage.Logged("no"));
}

TEST(Ui, APressedObjectGetsItsSizeBack) {
    Stage stage;
    SceneObject& key = Stage::Box(stage.panel, {}, 100, 60)->Object();
    auto* effect = key.Add<PressEffect>();
    effect->pressedScale = 0.9f;
    effect->duration = 0.2f;
    for (int i = 0; i < 10; ++i) {  // faster than it grows back
        effect->TouchPress(true);
        stage.Steps(2);
        effect->TouchPress(false);
        stage.Steps(2);
    }
    stage.Steps(20);
    EXPECT_EQ(key.place.LocalScale(), (Vec3{1, 1, 1}));

    effect->TouchPress(true);
    stage.Step();
    key.SetActive(false);  // hidden under the finger
    key.SetActive(true);
    stage.Steps(20);
    EXPECT_EQ(key.place.LocalScale(), (Vec3{1, 1, 1}));
}

TEST(Ui, ADragGoesOnWhenThePressedRowIsHidden) {
    Stage stage;
    ScrollView* view = Stage::ListOn(*stage.panel, {0, 0, 300, 200});
    SceneObject* window = &view->Object();
    auto* panel = window->Get<Panel>();
    Stage::Box(window, {0, -300}, 300, 600);
    SceneObject& row = Stage::Box(window, {}, 300, 60)->Object();
    row.Add<DragScroll>();
    row.Add<TouchBox>();
    int ended = 0;
    view->onDragEnded.Add({nullptr, "ended", [&] { ++ended; }});
    Vec2 start = TheUi().ToPixels(row.place.Position());
    const auto finger = [&](WindowEvent::Kind kind, float up) {
        WindowEvent event{};
        event.kind = kind;
        event.point = start + Vec2{0, up};
        TheTouches().Hear(event);
        stage.Step();
    };
    finger(WindowEvent::TouchDown, 0);
    finger(WindowEvent::TouchMove, 40);
    const float before = panel->ClipOffset().y;
    row.SetActive(false);  // as a recycling list does
    finger(WindowEvent::TouchMove, 80);
    EXPECT_LT(panel->ClipOffset().y, before - 10);
    finger(WindowEvent::TouchUp, 80);
    EXPECT_EQ(ended, 1);

    // A window closed under the finger is not still being dragged when it opens again.
    row.SetActive(true);
    start = TheUi().ToPixels(row.place.Position());
    finger(WindowEvent::TouchDown, 0);
    finger(WindowEvent::TouchMove, 40);
    EXPECT_TRUE(view->Dragging());
    window->SetActive(false);
    finger(WindowEvent::TouchUp, 40);
    window->SetActive(true);
    EXPECT_FALSE(view->Dragging());
}

TEST(Ui, AListKeepsItsFirstRowInPlaceWhenItsWindowGrows) {
    Stage stage;
    ScrollView* view = Stage::ListOn(*stage.panel, {0, 0, 300, 200});
    SceneObject* window = &view->Object();
    auto* panel = window->Get<Panel>();
    const Sprite* row = Stage::Box(window, {}, 300, 60);
    Stage::Box(window, {0, -300}, 300, 540);
    view->ResetPosition();
    stage.Step();
    const auto below = [&] { return panel->View().y + panel->View().height - row->Place().LocalPosition().y; };
    for (const float scrolled : {0.0f, 60.0f}) {
        view->MoveRelative({0, scrolled});
        const float before = below();
        panel->SetClipRegion({0, 0, 300, 200 + 50 + scrolled});
        stage.Steps(60);
        EXPECT_FLOAT_EQ(below(), before);
    }
}

TEST(Ui, ScrollViewsFollowTheFingerAndComeBack) {
    Stage stage;
    ScrollView* view = Stage::ListOn(*stage.panel, {0, 0, 300, 200});
    SceneObject* window = &view->Object();
    auto* panel = window->Get<Panel>();
    int clicks = 0, moved = 0, restricted = 0;
    std::vector<Sprite*> rows;
    for (int i = 0; i < 10; ++i) {
        rows.push_back(Stage::Box(window, {0, -60.0f * static_cast<float>(i)}, 300, 60));
        rows.back()->Object().Add<DragScroll>();
        Stage::ButtonOn(rows.back(), [&] { ++clicks; });
    }
    panel->onClipMoved.Add({nullptr, "moved", [&](Panel&) { ++moved; }});
    view->onRestrict.Add({nullptr, "restrict", [&] { ++restricted; }});
    view->ResetPosition();
    const auto offset = [&] { return panel->ClipOffset().y; };  // top edge 100 on 30
    EXPECT_FLOAT_EQ(offset(), -70);
    EXPECT_FLOAT_EQ(window->place.LocalPosition().y, 70);
    EXPECT_TRUE(view->LargerVertically());
    view->SetDragAmount(0, 1);
    EXPECT_FLOAT_EQ(offset(), -70 - 400);
    view->ResetPosition();

    Drag(*rows[1], {0, 50});  // starts on a button
    stage.Step();
    EXPECT_EQ(clicks, 0);
    EXPECT_GT(moved, 0);
    EXPECT_LT(offset(), -70 - 49);
    stage.Steps(120);  // its momentum ends within the bounds
    EXPECT_TRUE(view->momentum == Vec2{});
    const float rest = offset();
    EXPECT_LT(rest, -70 - 60);
    view->Scroll(-2000);
    EXPECT_EQ(restricted, 1);
    stage.Steps(15);
    Press(*rows[0]);  // a tap holds it up, no longer
    EXPECT_GT(offset(), -60);
    stage.Steps(90);
    EXPECT_FLOAT_EQ(offset(), -70);
    const Vec3 at = window->place.LocalPosition();
    EXPECT_FLOAT_EQ(at.y, 70);

    auto* center = window->Add<CenterOnChild>();
    center->CenterOn(rows[5]->Object());
    stage.Steps(90);
    EXPECT_NEAR(TheUi().ToPixels(rows[5]->Place().Position()).y, 360, 0.6f);
    Press(*rows[5]);
    stage.Step();
    EXPECT_EQ(clicks, 2);

    center->CenterOn(rows[2]->Object());
    stage.Steps(5);
    Press(*rows[4]);  // a tap on the way: the nearest row is centred
    stage.Steps(90);
    const auto isCentred = [](const Sprite* row) {
        return std::abs(TheUi().ToPixels(row->Place().Position()).y - 360) < 0.6f;
    };
    EXPECT_EQ(std::count_if(rows.begin(), rows.end(), isCentred), 1);
}

TEST(Ui, TheWheelMovesTheInnermostListUnderThePointer) {
    Stage stage;
    const auto list = [](SceneObject* parent, Vec3 at, Vec4 window, ScrollMovement movement, int width, int height) {
        ScrollView* view = Stage::ListOn(*parent, window, movement);
        view->Place().SetLocalPosition(at);
        Stage::Box(&view->Object(), {}, width, height)->Object().Add<DragScroll>();
        view->ResetPosition();
        return view;
    };
    ScrollView* shelf = list(stage.panel, {}, {0, 0, 800, 400}, ScrollMovement::Horizontal, 2000, 400);
    ScrollView* rows = list(&shelf->Object(), {-900, 0, 0}, {0, 0, 200, 300}, ScrollMovement::Vertical, 200, 700);
    const Vec2 onRows = TheUi().ToPixels(shelf->Place().ToWorld({-900, 0, 0})), besideRows = onRows + Vec2{300, 0};
    const auto turn = [&](Vec2 pixels, float up) {
        TheTouches().Hear({.kind = WindowEvent::Wheel, .point = pixels, .notches = {0, up}});
        stage.Steps(180);
        return Vec2{shelf->GetPanel()->ClipOffset().x + 600, rows->GetPanel()->ClipOffset().y - 200};  // from the start
    };
    constexpr float notch = 240, roughly = 30;
    Vec2 moved = turn(onRows, -1);
    EXPECT_EQ(moved.x, 0);
    EXPECT_NEAR(moved.y, -notch, roughly);
    moved = turn(onRows, -5);  // no further than to its end, where the shelf does not go on instead
    EXPECT_EQ(moved.x, 0);
    EXPECT_NEAR(moved.y, -400, 1);
    moved = turn(besideRows, -1);
    EXPECT_NEAR(moved.x, notch, roughly);
    EXPECT_NEAR(moved.y, -400, 1);

    Stage::Box(Stage::PanelOn(*stage.panel, 5), {}, 1280, 720);  // a popup
    EXPECT_EQ(turn(besideRows, 1), moved);
}

// ---- controls

TEST(Ui, TogglesTellInTheirFirstFrame) {
    Stage stage;
    std::string heard;
    const auto make = [&](const char* name, int group) {
        auto* toggle = Stage::Box(stage.panel, {heard.empty() ? 0.0f : 1.0f, 0}, 50, 50)->Object().Add<Toggle>();
        toggle->group = group;
        toggle->onChange.Add({nullptr, "change",
                              [&heard, toggle, name] { heard += std::string(name) + (toggle->Value() ? "+" : "-"); }});
        return toggle;
    };
    Toggle *a = make("a", 0), *b = make("b", 1), *c = make("c", 1);
    a->Set(true);
    a->Set(false);
    c->Set(true);
    EXPECT_EQ(heard, "");
    stage.Step();
    EXPECT_EQ(heard, "a-b-c+");
    heard.clear();
    b->Set(true);
    b->Set(true);
    a->Set(true, false);
    EXPECT_EQ(heard, "c-b+");
    b->TouchClick();  // the active one of a group stays on
    EXPECT_TRUE(b->Value());
}

TEST(Ui, WhatHasComeBetweenIsNotClickedThrough) {
    Stage stage;
    Sprite* box = Stage::Box(stage.panel, {}, 100, 60);
    box->Object().Add<PressEffect>()->pressedScale = 0.9f;
    int clicks = 0;
    Stage::ButtonOn(box, [&] { ++clicks; });
    const Vec2 edge{640 + 48, 360};  // the pressed button is smaller
    for (const bool opensPopup : {false, true}) {
        TheTouches().Hear({WindowEvent::TouchDown, 0, edge, {}});
        stage.Steps(10);
        if (opensPopup) Stage::Box(Stage::PanelOn(stage.top, 10), {}, 1000, 600);
        TheTouches().Hear({WindowEvent::TouchUp, 0, edge, {}});
        stage.Steps(10);
        EXPECT_EQ(clicks, 1) << opensPopup;
    }
}

TEST(Ui, AHeldTouchEndsWhereTheWindowLosesTheFocus) {
    Stage stage;
    std::string heard;
    Stage::ButtonOn(Stage::Box(stage.panel, {}, 100, 60), [&] { heard += "held "; });
    Stage::ButtonOn(Stage::Box(stage.panel, {200, 0}, 100, 60), [&] { heard += "next "; });
    TheTouches().Hear({WindowEvent::TouchDown, 0, Vec2{640, 360}, {}});
    stage.Step();
    TheTouches().Hear({WindowEvent::Unfocused, 0, {}, {}});  // another window gets the release
    stage.Step();
    EXPECT_FALSE(TheTouches().AnyPressed());
    Click(Vec2{840, 360});
    stage.Step();
    EXPECT_EQ(heard, "next ");
}

// Quick clicks at one place all count, except on what pays or deletes: that must have got the first one itself.
TEST(Ui, AHastyClickDoesntPressACarefulButton) {
    Stage stage;
    std::string heard;
    Sprite* key = Stage::Box(stage.panel, {}, 100, 60);
    Sprite* sheet = Stage::Box(stage.panel, {}, 400, 60, 1);
    sheet->Object().SetActive(false);
    Stage::ButtonOn(key, [&] {
        heard = "opens";
        sheet->Object().SetActive(true);
    });
    key->Object().Get<TouchBox>()->careful = true;
    Stage::ButtonOn(sheet, [&] {
        heard = "pays";
        if (sheet->Object().Get<TouchBox>()->careful) TheTouches().ForgetClick();  // and asks the next question
        else sheet->Object().SetActive(false);
    });
    const struct {
        bool careful;
        int pause;  // frames
        float x;
        const char* heard;
    } clicks[] = {{false, 40, 0, "opens"}, {false, 5, 0, "pays"}, {true, 10, 0, ""}, {true, 15, 0, "opens"},
                  {true, 18, 0, ""},       {true, 12, 0, ""},     {true, 12, 0, ""}, {true, 18, 0, "pays"},
                  {true, 18, 0, ""},       {true, 5, 100, "pays"}};
    for (const auto& click : clicks) {
        SCOPED_TRACE(&click - clicks);
        sheet->Object().Get<TouchBox>()->careful = click.careful;
        stage.Steps(click.pause);
        heard.clear();
        Click(Vec2{640 + click.x, 360});
        stage.Step();
        EXPECT_EQ(heard, click.heard);
    }
}

// Who plays with a mouse has one finger; the space bar is the other.
TEST(Ui, TheSpaceBarIsASecondFinger) {
    Stage stage;
    TheUi().cameras.front()->multiTouch = true;
    Sprite* stick = Stage::Box(stage.panel, {-300, 0}, 100, 60);
    Sprite* key = Stage::Box(stage.panel, {300, 0}, 100, 60);
    key->Object().Get<TouchBox>()->spaceBar = true;
    float age = 0;
    int clicks = 0;
    auto* trigger = key->Object().Add<EventTrigger>();
    trigger->onPress.Add({nullptr, "press", [&] { age = TheTouches().Current()->age; }});
    trigger->onClick.Add({nullptr, "click", [&] { ++clicks; }});
    const auto tap = [&] {
        TheTouches().Hear({WindowEvent::KeyDown, ' ', {}, {}, 0.01f});
        stage.Step();
        const bool isPressed = TheTouches().Pressed(key->Object());
        TheTouches().Hear({WindowEvent::KeyUp, ' ', {}, {}});
        stage.Step();
        return isPressed;
    };
    TheTouches().Hear({WindowEvent::TouchDown, 0, TheUi().ToPixels(stick->Place().Position()), {}});
    EXPECT_TRUE(tap());
    EXPECT_EQ(clicks, 1);
    EXPECT_EQ(age, 0.01f);
    EXPECT_TRUE(TheTouches().Pressed(stick->Object()));

    SceneObject* popup = Stage::PanelOn(stage.top, 10);
    auto* field = Stage::Box(popup, {}, 1000, 600)->Object().Add<InputField>();
    EXPECT_FALSE(tap());
    TheTouches().Select(field);
    popup->place.SetLocalPosition({0, 700, 0});
    EXPECT_FALSE(tap()) << "he is typing";
    TheTouches().Select(nullptr);
    EXPECT_TRUE(tap());
    EXPECT_EQ(clicks, 2);
}

TEST(Ui, SlidersAndInputFields) {
    Stage stage;
    Sprite* bar = Stage::Box(stage.panel, {}, 200, 40);
    auto* slider = bar->Object().Add<Slider>();
    slider->thumb = Create("Thumb", stage.panel);
    slider->SetForeground(bar);
    int changes = 0;
    slider->onChange.Add({nullptr, "change", [&] { ++changes; }});
    slider->SetValue(2);
    EXPECT_FLOAT_EQ(slider->Value(), 1);
    EXPECT_EQ(slider->thumb->place.LocalPosition(), (Vec3{100, 0, 0}));
    EXPECT_EQ(changes, 0);
    Drag(*bar, {-50, 0});
    stage.Step();
    EXPECT_NEAR(slider->Value(), 0.25f, 1e-4f);
    EXPECT_EQ(changes, 2);

    Sprite* box = Stage::Box(stage.panel, {0, 200}, 200, 40);
    auto* label = Create("Label", &box->Object())->Add<Label>();
    label->SetText("Name");
    auto* field = box->Object().Add<InputField>();
    field->limit = 6;
    field->submitsWhenLeft = true;
    std::string submitted;
    field->onSubmit.Add({nullptr, "submit", [&] { submitted += field->Value() + ";"; }});
    Type(*field, "Kim");
    stage.Step();
    EXPECT_EQ(label->Text(), "Kim");
    TheTouches().Hear({WindowEvent::Text, 0, {}, "⚾🙂🙂"});  // the last one takes two of the limit's units
    TheTouches().Hear({WindowEvent::KeyDown, 8, {}, {}});
    stage.Step();
    EXPECT_EQ(field->Value(), "Kim⚾");
    Press(*bar);
    stage.Step();
    EXPECT_EQ(submitted, "Kim⚾;");
    field->Set("");
    EXPECT_EQ(label->Text(), "Name");
}

TEST(Ui, TweensAndSprings) {
    Stage stage;
    SceneObject* object = &Stage::Box(stage.panel, {}, 10, 10)->Object();
    int ends = 0;
    auto& move = Tween::Begin<TweenPosition>(*object, 0.5f, Vec3{100, 0, 0});
    move.onFinished.Add({nullptr, "end", [&] { ++ends; }});
    stage.Steps(8);
    EXPECT_GT(object->place.LocalPosition().x, 40);
    move.PlayBackward();  // on from where it is
    stage.Steps(20);
    EXPECT_EQ(object->place.LocalPosition(), Vec3{});
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(move.Enabled());
    Tween::Begin<TweenAlpha>(*object, 0, 0.25f);
    EXPECT_FLOAT_EQ(object->Get<Widget>()->Alpha(), 0.25f);
    const Spring& spring = Spring::Start(*object, {49.6f, 0, 0}, 8, {nullptr, "end", [&] { ++ends; }});
    EXPECT_EQ(spring.target, (Vec3{50, 0, 0}));
    stage.Steps(60);
    EXPECT_EQ(object->place.LocalPosition(), (Vec3{50, 0, 0}));
    EXPECT_EQ(ends, 2);
}

// ---- screens

TEST(Ui, StretchedWidgetsFollowTheScreen) {
    Stage stage;
    const auto made = Template::Read("Page", R"(
Page | + Widget | stretch = 24 88 24 24
    Group
        Corner | + Widget | size = 100 40 | stretch = - - 10 20
    View | + Panel | clipping = Soft | followsParent = true
)");
    SceneObject* page = Instantiate(*made, stage.panel);
    struct Case {
        int width;       // of the window, in pixels; it is 720 high
        Vec2 room;       // for the screens, in units
        float unit = 1;  // in pixels
    };
    for (const Case& c : {Case{1280, {1280, 720}}, {1600, {1600, 720}}, {960, {1280, 960}, 0.75f}}) {
        TheDisplay().Resize(c.width, 720);
        stage.Step();
        const Vec2 corner = TheUi().ToPixels(page->Below("Corner")->Get<Widget>()->WorldCorners()[3]);
        EXPECT_NEAR(corner.x, (c.room.x - 34) * c.unit, 0.01f);
        EXPECT_NEAR(corner.y, 44 * c.unit, 0.01f);
        EXPECT_EQ(page->Below("View")->Get<Panel>()->ViewSize(), c.room - (Vec2{48, 112}));
    }
}

TEST(Ui, ATemplatePlacesAndStyles) {
    Stage stage;
    const auto made = Template::Read("Login", R"(
Login
    + WelcomeUI
        title = Title
        Start = Start
    + Panel
    Title
        + Label
            text = Hello
    Start
        + Sprite
            sprite = Button.Sun
            width = 300
        + TouchBox
        + Button
            pressed = Button.Sun.Pressed
            onClick = OnClick_Start; WelcomeUI.OnClickNews
)");
    SceneObject* login = Instantiate(*made, &stage.top);
    auto* screen = login->Get<WelcomeUI>();
    ASSERT_TRUE(screen->title);
    EXPECT_EQ(screen->title->Text(), "Hello");
    SceneObject* copy = Instantiate(*login, &stage.top);
    Destroy(login);
    Press(*copy->Get<WelcomeUI>()->m_Start);
    stage.Step();
    EXPECT_EQ(copy->Get<WelcomeUI>()->calls, "start;news;");
}

TEST(Ui, DrawsWhatItsPanelsShow) {
    Stage stage;
    std::string why;
    const auto hidden = Window::Open({.width = 640, .height = 360, .hidden = true}, why);
    if (!hidden) GTEST_SKIP() << why;
    const Color red = ColorOf("Tomato"), blue = ColorOf("Team.Blue"), black = Color::Hex(0);
    SceneObject* window = Stage::PanelOn(*stage.panel, -1);  // below the other
    window->Get<Panel>()->clipping = Clipping::Soft;
    window->Get<Panel>()->SetClipRegion({0, 0, 400, 200});
    Stage::Box(window, {150, 0}, 300, 300)->color = red;
    Stage::Box(stage.panel, {0, 0}, 100, 100)->color = blue;
    Stage::Box(stage.panel, {0, 0}, 100, 100, -1)->color = red;
    Sprite* turned = Stage::Box(stage.panel, {-400, 0}, 200, 20);
    turned->color = blue;
    turned->Place().SetLocalEuler({0, 0, 90});
    Sprite* bar = Stage::Box(stage.panel, {0, -250}, 400, 40);
    bar->color = red;
    bar->fill = 0.25f;
    stage.Step();
    const auto picture = TheDisplay().Picture();
    const struct {
        Vec2 at;  // from the middle, in units
        Color color;
        const char* what;
    } cases[] = {{{0, 0}, blue, "the upper panel"},    {{150, 0}, red, "inside the window"},
                 {{250, 0}, black, "outside of it"},   {{150, 120}, black, "above it"},
                 {{-400, 80}, blue, "a turned box"},   {{-330, 0}, black, "where it lay"},
                 {{-150, -250}, red, "the full part"}, {{0, -250}, black, "the empty part"}};
    for (const auto& c : cases) {
        const int x = 320 + ToInt(c.at.x / 2), y = 180 - ToInt(c.at.y / 2);
        const std::byte* p = &picture->rgba[static_cast<size_t>(y * 640 + x) * 4];
        for (const auto& [part, wanted] : {std::pair{p[0], c.color.r}, {p[1], c.color.g}, {p[2], c.color.b}})
            EXPECT_NEAR(static_cast<float>(std::to_integer<int>(part)) / 255, wanted, 0.02f) << c.what;
    }
}

}  // namespace ui_tests

DESCRIBE(ui_tests::WelcomeUI)

TEST(InputField, ShowsWhatIsBeingComposedAndErasesWholeLetters) {
    TestGame game;
    SceneObject* object = Create("Field", &TheUi().Top());
    const auto* label = object->Add<Label>();
    auto* field = object->Add<InputField>();
    field->Select();
    const auto hear = [&](WindowEvent::Kind kind, std::string text, int key = 0) {
        TheTouches().Hear({kind, key, {}, std::move(text)});
        game.Step();
    };
    constexpr int Erase = 8;
    hear(WindowEvent::Text, "ab👨‍👩‍👧");
    hear(WindowEvent::Composing, "야");
    hear(WindowEvent::KeyDown, "", Erase);  // the input method's own
    EXPECT_EQ(label->Text(), "ab👨‍👩‍👧야");
    EXPECT_EQ(field->Value(), "ab👨‍👩‍👧");
    hear(WindowEvent::Composing, "");
    hear(WindowEvent::KeyDown, "", Erase);
    EXPECT_EQ(field->Value(), "ab");
    hear(WindowEvent::KeyRepeat, "", Erase);
    hear(WindowEvent::Composing, "구");
    field->Deselect();
    EXPECT_EQ(field->Value(), "a구");

    constexpr int Return = 13;
    std::vector<std::string> submitted;
    field->onSubmit.Add({nullptr, "Submit", [&] { submitted.push_back(field->Value()); }});
    field->Select();
    hear(WindowEvent::Composing, "장");
    hear(WindowEvent::KeyDown, "", Return);  // arrives before the syllable that it finishes
    hear(WindowEvent::Composing, "");
    hear(WindowEvent::Text, "장");
    EXPECT_EQ(submitted, std::vector<std::string>{"a구장"});
}

TEST(InputField, IsEditedAtItsCursorAndThroughTheClipboard) {
    TestGame game;
    SceneObject* object = Create("Field", &TheUi().Top());
    object->Add<Label>();
    auto* field = object->Add<InputField>();
    field->limit = 12;
    field->Select();
    using E = WindowEvent;
    const auto key = [](int code) { return E{E::KeyDown, code, {}, {}}; };
    const auto with = [](char letter) { return E{E::KeyDown, letter, {}, {}, 0, true}; };
    const auto text = [](const char* typed) { return E{E::Text, 0, {}, typed}; };
    const struct {
        std::vector<WindowEvent> events;
        const char *value, *copied;
    } steps[] = {
        {{text("ab👨‍👩‍👧c"), key(E::Left), key(E::Left), text("-")}, "ab-👨‍👩‍👧c", ""},
        {{key(E::Delete), key(E::Erase), key(E::Erase)}, "ac", ""},
        {{key(E::Home), key(E::Left), {E::Composing, 0, {}, "하"}, text("한"), key(E::Right), text("b")}, "한abc", ""},
        {{key(E::End), key(E::Right), key(E::Delete), text("!"), with('c')}, "한abc!", "한abc!"},
        {{key(E::Home), key(E::Right), with('v')}, "한한abc!abc!", "한abc!"},
        {{with('v')}, "한한abc!한aabc!", "한abc!"},
    };
    for (const auto& step : steps) {
        for (const WindowEvent& event : step.events) TheTouches().Hear(event);
        game.Step();
        EXPECT_EQ(field->Value(), step.value);
        EXPECT_EQ(TheClipboard().Text(), step.copied);
    }
    TheTouches().Hear(with('x'));
    game.Step();
    EXPECT_EQ(field->Value(), "");
    TheClipboard().SetText(" #2ZB\n201G\r\n");
    TheTouches().Hear(with('v'));
    game.Step();
    EXPECT_EQ(field->Value(), "#2ZB 201G");
}

TEST(InputField, ALineThatIsTooLongFollowsTheCursor) {
    using ui_tests::Stage;
    Stage stage;
    Sprite* box = Stage::Box(stage.panel, {}, 200, 40);
    auto* label = Create("Label", &box->Object())->Add<Label>();
    label->oneLine = true;
    label->align = TextAlign::Left;
    label->SetSize(200, 40);
    auto* field = box->Object().Add<InputField>();
    field->Set("A line that is far longer than its field, 야구");
    EXPECT_TRUE(label->Text().starts_with("…") && label->Text().ends_with("d, 야구")) << label->Text();
    EXPECT_EQ(label->ShownSize(), static_cast<float>(label->fontSize));

    const auto tap = [&](float x) {
        const Vec2 at = TheUi().ToPixels(box->Place().ToWorld({x, 0, 0}));
        TheTouches().Hear({WindowEvent::TouchDown, 0, at, {}});
        TheTouches().Hear({WindowEvent::TouchUp, 0, at, {}});
        stage.Step();
    };
    const auto press = [&](int code) {
        TheTouches().Hear({WindowEvent::KeyDown, code, {}, {}});
        stage.Step();
    };
    tap(95);
    EXPECT_EQ(label->caret, label->Text().size());
    press(WindowEvent::Home);
    EXPECT_TRUE(label->Text().starts_with("A line") && label->Text().ends_with("…")) << label->Text();
    const std::string start = label->Text();
    tap(label->PlaceOf(7).x);  // a tap moves the cursor, not the text
    EXPECT_EQ(label->Text(), start);
    press(WindowEvent::Delete);
    EXPECT_EQ(field->Value(), "A line hat is far longer than its field, 야구");
    press(WindowEvent::End);
    EXPECT_TRUE(label->Text().starts_with("…") && label->Text().ends_with("d, 야구")) << label->Text();

    label->oneLine = false;
    label->SetSize(130, 80);
    field->Set("하나둘셋넷 다섯여섯");  // breaks at the blank
    press(WindowEvent::Up);
    press(WindowEvent::Erase);
    EXPECT_EQ(field->Value(), "하나둘넷 다섯여섯");
    press(WindowEvent::Down);
    press(WindowEvent::Delete);
    EXPECT_EQ(field->Value(), "하나둘넷 다섯여");
}
