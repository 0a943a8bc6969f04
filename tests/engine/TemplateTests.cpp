#include "engine/scene/Template.h"

#include "engine/scene/BoundMethod.h"
#include "engine/scene/Scenes.h"
#include "tests/engine/FilesOf.h"

namespace template_tests {

NAMED_ENUM(Mood, Calm = 0, Loud = 3)

struct Step : Record {
    std::string name;
    float seconds = 0;
    FIELDS(name, seconds)
};

struct Plate : Component {
    int m_depth = 0;
    Mood mood = Mood::Calm;
    std::string text;
    Vec3 size;
    Color color;
    Ref<SceneObject> title;
    Ref<Plate> other;
    std::vector<Ref<Plate>> all;
    std::vector<Step> steps;
    OrderedMap<std::string, std::string> values;
    std::vector<BoundMethod> onClick;
    FIELDS(m_depth, mood, text, size, color, title, other, all, steps, values, onClick)
};

struct Desk : Component {
    std::string calls;
    void Open(std::string what) { calls += "open " + what + ";"; }
    void Close() { calls += "close;"; }
    void SetDepth(int depth) { calls += "depth " + std::to_string(depth) + ";"; }
    FIELDS()
    METHODS(Open, Close, SetDepth)
};

std::string& Calls() {  // of callbacks
    static std::string order;
    return order;
}
struct Witness : Component {
    Ref<SceneObject> friendOf;
    FIELDS(friendOf)
    void OnCreate() override { Calls() += "create " + Object().name + (friendOf ? "+ " : " "); }
    void OnEnable() override { Calls() += "enable " + Object().name + " "; }
};

TEST(Templates, FieldsHandlesAndHandlers) {
    FilesOf files(
        {{"Templates/UI/Menu.txt", R"(
# A menu
Menu
    layer = Player
    at = 1 2 3
    + Desk
    Body
        + Plate
            depth = 7
            mood = Loud
            text = "two\nlines "
            size = 1 0.5 2
            color = ff0000 0.5
            title = Title
            other = Foot/Button
            all = Body; Button
            steps =
                "first one" 0.5
                second 2
            values =
                time 0.2
                to 1 1 1
            onClick = Open(Shop); Menu.Close; Desk.SetDepth(Body.depth)
        Title
            active = false
    Foot
        Button : Parts/Button
            + Plate
                text = Pressed twice
)"},
         {"Templates/Parts.txt",
          "Other\nButton\n    scale = 2 2 2\n    + Plate\n        depth = 3\n        text = Button\n    Label\n"}});
    TestGame game(1, files.content);
    SceneObject* menu = Instantiate(Load<Template>("ui/menu"));
    ASSERT_TRUE(menu);
    EXPECT_EQ(menu->name, "Menu(Clone)");
    EXPECT_EQ(menu->place.Position(), (Vec3{1, 2, 3}));
    auto check = [](SceneObject* top) {
        auto* panel = top->Below("Body")->Get<Plate>();
        EXPECT_EQ(panel->m_depth, 7);
        EXPECT_EQ(panel->mood, Mood::Loud);
        EXPECT_EQ(panel->text, "two\nlines ");
        EXPECT_EQ(panel->size, (Vec3{1, 0.5f, 2}));
        EXPECT_EQ(panel->color, (Color{1, 0, 0, 0.5f}));
        EXPECT_EQ(panel->title, top->Below("Title"));
        EXPECT_FALSE(panel->title->ActiveSelf());
        EXPECT_EQ(panel->other, top->Child("Foot/Button")->Get<Plate>());
        EXPECT_EQ(panel->all[1], panel->other);
        EXPECT_EQ(panel->steps[0].name, "first one");
        EXPECT_EQ(panel->steps[1].seconds, 2);
        EXPECT_EQ(panel->values.Get("to"), "1 1 1");
        EXPECT_EQ(panel->other->text, "Pressed twice");  // of the inner template, with one change
        EXPECT_EQ(panel->other->m_depth, 3);
        EXPECT_TRUE(top->Child("Foot/Button/Label"));
        for (const BoundMethod& method : panel->onClick) method.Call();
        EXPECT_EQ(top->Get<Desk>()->calls, "open Shop;close;depth 7;");
    };
    check(menu);
    SceneObject* copy = Instantiate(*menu);  // its handles mean its own objects
    check(copy);
    EXPECT_NE(copy->Below("Body")->Get<Plate>()->title, menu->Below("Title"));
    EXPECT_FALSE(Instantiate(Load<Template>("UI/Missing")));
    EXPECT_TRUE(std::none_of(game.log.begin(), game.log.end(), [](auto& l) { return l.level >= Level::Error; }));
}

TEST(Templates, ShortFormsAndHandlesByName) {
    FilesOf files({{"Templates/Card.txt", R"(
Card : Parts/Frame | at = 4 5 | text = "a | b" | Inner.mood = Loud
    depth = 2 | Plate.color = ff0000
    Deep/Inner
        other : Parts/Frame | other = none
    all
        First | + Plate
        Second | + Plate
)"},
                   {"Templates/Parts.txt",
                    "Frame\n    + Plate | depth = 9\n    Deep\n        Title\n        Inner | + Plate\n"}});
    TestGame game(1, files.content);
    SceneObject* card = Instantiate(Load<Template>("Card"));
    const Plate& plate = *card->Get<Plate>();
    EXPECT_EQ(card->place.Position(), (Vec3{4, 5, 0}));
    EXPECT_EQ(plate.text, "a | b");
    EXPECT_EQ(plate.m_depth, 2);
    EXPECT_EQ(plate.color, (Color{1, 0, 0, 1}));
    EXPECT_EQ(card->Child("Deep/Inner")->Get<Plate>()->mood, Mood::Loud);
    EXPECT_EQ(plate.title, card->Child("Deep/Title"));  // the nearer of the two
    ASSERT_EQ(plate.other, card->Child("Deep/Inner/other")->Get<Plate>());
    EXPECT_EQ(plate.other->m_depth, 9);
    ASSERT_EQ(plate.all.size(), 2u);
    EXPECT_EQ(plate.all[1]->Object().name, "Second");
}

TEST(Templates, AllIsCreatedBeforeAnythingIsEnabled) {
    FilesOf files({{"Templates/Tree.txt", "a\n    + Witness\n        friendOf = b\n    b\n        + Witness\n    c\n   "
                                          "     active = false\n        + Witness\n"}});
    TestGame game(1, files.content);
    Calls().clear();
    SceneObject* tree = Instantiate(Load<Template>("Tree"));
    EXPECT_EQ(Calls(), "create a(Clone)+ create b enable a(Clone) enable b ");
    Calls().clear();
    tree->Child("c")->SetActive(true);
    EXPECT_EQ(Calls(), "create c enable c ");
}

TEST(Scenes, LoadKeepsWhatIsKept) {
    FilesOf files({{"Scenes/Lobby.txt", "Light\nDesk\n    Lamp\n"}, {"Scenes/Extra.txt", "Crowd\n"}});
    TestGame game(1, files.content);
    game.errorsWanted = true;
    Ref<SceneObject> old = Create("Old");
    SceneObject* manager = Create("Manager");
    Create("Child", manager);
    TheScenes().Keep(*manager);
    Operation load = TheScenes().Load("Lobby");
    EXPECT_FALSE(load.Done());
    EXPECT_TRUE(old);
    game.Step();
    EXPECT_TRUE(load.Done() && !load.Failed());
    EXPECT_TRUE(old.Dead());
    EXPECT_TRUE(Find("Manager") && Find("Child") && Find("Lamp"));
    EXPECT_EQ(TheScenes().Active(), "Lobby");
    EXPECT_EQ(TheScenes().Names(), (std::vector<std::string>{"Extra", "Lobby"}));

    Operation missing = TheScenes().Load("Nowhere"), added = TheScenes().Add("Extra");
    game.Step();
    EXPECT_TRUE(missing.Failed() && added.Done() && !added.Failed());
    EXPECT_TRUE(Find("Lamp") && Find("Crowd"));
    Create("Later");
    TheScenes().Load("Lobby");
    game.Step();
    EXPECT_TRUE(Find("Lamp") && !Find("Crowd") && !Find("Later") && Find("Child"));
}

}  // namespace template_tests

DESCRIBE(template_tests::Step)
DESCRIBE(template_tests::Plate)
DESCRIBE(template_tests::Desk)
DESCRIBE(template_tests::Witness)
