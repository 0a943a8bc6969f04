// Each mistake that a template can hold is reported once, with its file and line.
#include "Script/UI/Framework/BaseUI.h"
#include "Script/UI/Framework/TemplateCheck.h"
#include "engine/ui/Label.h"
#include "tests/engine/FilesOf.h"

namespace {
struct WrongPath : BaseUI {
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Nowhere"};
};
}  // namespace

// One field of each kind that a template can bind: a component, an object and a list. The last
// three cases leave exactly one of them unbound, setting the others to none or giving a child
// named Title, so each yields a single mistake.
struct CheckedScreen : BaseUI {
    Ref<Label> title;
    Ref<SceneObject> mark;
    std::vector<Ref<Label>> cells;
    FIELDS(title, mark, cells)
};
DESCRIBE(CheckedScreen)

TEST(TemplateMistakes, AreNamedWithFileAndLine) {
    const struct {
        // Each template begins with the line Top, so the first line given here is reported as 2.
        // In the second case A is 2, Label is 3 and the wrong field is 4.
        const char *lines, *mistake;  // lines from the second on
    } cases[] = {
        {"    A : UI/Menu/Words | fontsize = 20", "2: no component of A has a field fontsize"},
        {"    A\n        + Label\n            fontsize = 20", "4: engine.Label has no field fontsize"},
        {"    A | + Lable", "2: there is no component Lable"},
        {"    A : UI/Menu/Button | onClick = OnClick_Nothing", "2: onClick of MenuButton can't be OnClick_Nothing"},
        {"    A : UI/Menu/Buton", "2: there is no template UI/Menu/Buton"},
        {"    A | + Toggle | on = Ghost", "2: on of engine.Toggle can't be Ghost"},
        {"    A : UI/Menu/Words | color = Mits", "2: color of engine.Label can't be Mits"},
        {"    A | + Sprite\n       width = 300", "3: the line must be indented by 8 blanks"},
        {"    A | + Sprite | + Label | color = Ink", "2: engine.Sprite and engine.Label of A both have a field color"},
        {"    A : UI/Menu/Shape | sprite = Button.Snu", "2: there is no sprite, icon or picture Button.Snu"},
        {"    A : UI/Menu/Shape | look = Gaer 0 0 Ink", "2: there is no shape or icon Gaer"},
        {"    A : UI/Menu/Button\n        Caption.text = Cards_Nothing", "3: there is no text Cards_Nothing"},
        {"    A : UI/Menu/Button | Captoin.text = Common_BT_OK", "2: A has no child or component Captoin"},
        {"    A : UI/Menu/Button\n        Fase", "3: A has no child Fase, but one named Face"},
        {"    A\n    A", "3: Top has two children named A"},
        {"    A : UI/Menu/Reward | state = Redy", "2: A has no look Redy"},
        {"    + StateLooks\n        looks =\n            On  Lamp.active = true", "4: there is no child Lamp"},
        {"    + CheckedScreen | cells = none\n    Title : UI/Menu/Words", "2: nothing binds mark of CheckedScreen"},
        {"    + CheckedScreen | cells = none | mark = none\n    Title", "2: nothing binds title of CheckedScreen"},
        {"    + CheckedScreen | title = none | mark = none", "2: nothing binds cells of CheckedScreen"},
    };
    std::map<std::string, std::string> texts;
    for (size_t i = 0; i < std::size(cases); ++i) {
        texts[Format("Templates/Case{0}.txt", i)] = Format("Top\n{0}\n", cases[i].lines);
        // Each faulty template is also used twice by another one. A mistake that is met again
        // through these copies must still be reported just once, and under the file that holds it.
        texts[Format("Templates/Copies{0}.txt", i)] = Format("Top\n    One : Case{0}\n    Two : Case{0}\n", i);
    }
    const FilesOf files(texts);
    // The cases stand beside the real content because they build on its templates, such as
    // UI/Menu/Words and UI/Menu/Button; without it those names would be mistakes too.
    TestGame game(1, std::make_shared<const Content>(std::vector{files.content->Find(""), TestContent()->Find("")}));
    // Set before the first failure is provoked, since the opening below is meant to go wrong.
    game.errorsWanted = true;
    EXPECT_FALSE(KXUIManager::Instance()->OpenUI<WrongPath>());

    // The check is asked once, after the failed opening, and all the cases are then looked up in
    // this one list.
    const std::vector<std::string> mistakes = TemplateMistakes();
    const auto count = [&](const std::string& part) {
        return std::count_if(mistakes.begin(), mistakes.end(),
                             [&](auto& m) { return m.find(part) != std::string::npos; });
    };
    for (size_t i = 0; i < std::size(cases); ++i) {
        const std::string file = Format("Templates/Case{0}.txt:", i);
        // Two counts for each case: the expected text appears once, and the file appears in no
        // other message. The second catches follow-on reports, where one slip in a template would
        // be told in several ways.
        EXPECT_EQ(count(file + cases[i].mistake), 1) << cases[i].mistake << "\n" << Join(mistakes, "\n");
        EXPECT_EQ(count(file), 1) << cases[i].mistake;
    }
    // The number in this text is the place of WrongPath's UIInfo in this source file, so it has to
    // be adapted when lines are added or removed above that declaration.
    EXPECT_EQ(count("TemplateMistakesTest.cpp:9: there is no template UI/Nowhere"), 1) << Join(mistakes, "\n");
}
