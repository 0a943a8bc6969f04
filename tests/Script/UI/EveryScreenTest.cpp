// Every registered screen, in both languages and at both widths: it must read well, and nothing on it may fail.
#include <regex>
#include <set>

#include "Script/Session/ServerInfo.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/InGame/IngameUI.h"
#include "engine/render/Display.h"
#include "engine/ui/Strip.h"
#include "engine/ui/Ui.h"
#include "tests/Script/UI/Lobby.h"

namespace {

std::string_view ClassIn(const ScreenSample& sample) { return sample.name.substr(0, sample.name.find('.')); }

// The items of a list share one path, and so are pressed and reported once.
std::string PathOf(const SceneObject& object) {
    return object.Parent() && object.Parent()->Parent() ? PathOf(*object.Parent()) + "/" + object.name : object.name;
}

// One opening of a sample.
class Visit {
public:
    Visit(const ScreenSample& sample, std::string_view language, int width) : m_lobby(sample, language, width) {
        for (SceneObject* top : TheUi().Top().Children()) {
            if (!top->ActiveSelf()) continue;
            m_shown.emplace_back(top);
            const auto* screen = top->Get<BaseUI>();
            if (screen && FullName(typeid(*screen)) == ClassIn(sample)) m_subjects.emplace_back(top);
        }
        if (m_subjects.empty() && sample.stage == ScreenSample::Stage::Lobby) m_subjects = m_shown;
    }

    template<class T> std::vector<T*> Shown() const {
        std::vector<T*> all;
        for (const auto& subject : m_subjects)
            for (T* component : subject ? subject->AllDown<T>() : std::vector<T*>{})
                if (component->Active()) all.push_back(component);
        return all;
    }

    void Inspect(std::set<std::string>& faults) const {
        constexpr float MostShrunk = 0.845f;
        static const std::regex key("[A-Z][A-Za-z0-9]*(_[A-Za-z0-9]+)+");
        for (const Label* label : Shown<Label>()) {
            if (label->Blank() || !label->Visible()) continue;
            float scale = label->ShownSize() / static_cast<float>(label->fontSize);
            for (const SceneObject* o = label->Object().Parent(); o; o = o->Parent())
                if (const auto* strip = o->Get<Strip>()) scale *= strip->Squeeze();
            const std::string name = Format("{0} \"{1}\"", PathOf(label->Object()), label->Text());
            if (scale < MostShrunk) faults.insert(Format("{0} is shrunk to {1:F0} %", name, scale * 100));
            if (std::regex_match(label->Text(), key)) faults.insert(name + " shows a key");
        }
        for (const TouchBox* box : Shown<TouchBox>())
            if (!IsInList(*box) && !IsOnScreen(*box)) faults.insert(PathOf(box->Object()) + " lies off the screen");
    }

    // Presses one thing that has not been pressed. False when there is none within reach.
    bool PressNext(std::set<std::string>& pressed) {
        do {
            if (m_wasOnline && !ServerInfo::CanSend()) return false;  // a press has led into a match
            for (const TouchBox* box : Shown<TouchBox>()) {
                const std::string path = PathOf(box->Object());
                if (pressed.contains(path) || !TestLobby::Reach(box->Object())) continue;
                pressed.insert(path);
                SCOPED_TRACE("after a press on " + path);
                m_lobby.Press(*box);
                return true;
            }
        } while (CloseWhatOpened());
        return false;
    }
    void PressBack() { m_lobby.PressBack(); }

private:
    static bool IsInList(const TouchBox& box) {
        for (const Panel* panel = box.Object().GetUp<Panel>(); panel; panel = panel->Above())
            if (panel->clipping != Clipping::None) return true;
        return false;
    }
    static bool IsOnScreen(const TouchBox& box) {
        const Vec2 at = TheUi().ToPixels(box.Place().ToWorld(box.Center()));
        return at.x >= 0 && at.x <= static_cast<float>(TheDisplay().Width()) && at.y >= 0 &&
               at.y <= static_cast<float>(TheDisplay().Height());
    }
    bool CloseWhatOpened() {
        constexpr int MostClosings = 100;  // some screens open again by themselves
        for (SceneObject* top : std::vector(TheUi().Top().Children())) {
            auto* screen = top->ActiveSelf() ? top->Get<BaseUI>() : nullptr;
            const bool known =
                std::any_of(m_shown.begin(), m_shown.end(), [&](auto& shown) { return shown.Get() == top; });
            if (!screen || known || dynamic_cast<IngameUI*>(screen) || ++m_closings > MostClosings) continue;
            if (auto* popup = dynamic_cast<PopupManager*>(screen)) {
                popup->OnClick_Cancel();
            } else {
                screen->Hide();
            }
            m_lobby.Steps(TestLobby::SettleFrames);
            return true;
        }
        return false;
    }

    TestLobby m_lobby;
    const bool m_wasOnline = ServerInfo::CanSend();
    std::vector<Ref<SceneObject>> m_shown, m_subjects;  // screens at the start: all, and those that the sample is about
    int m_closings = 0;
};

// A press may close the screen; it is then opened again in a fresh game, until nothing is left to press.
void PressEverything(const ScreenSample& sample, std::string_view language, int width, std::set<std::string>& faults) {
    std::set<std::string> pressed;
    for (;;) {
        Visit visit(sample, language, width);
        visit.Inspect(faults);
        if (!visit.PressNext(pressed)) return visit.PressBack();
        do visit.Inspect(faults);
        while (visit.PressNext(pressed));
    }
}

class EveryScreen : public testing::TestWithParam<std::string> {};

std::vector<std::string> SampleNames() {
    std::vector<std::string> names;
    for (const ScreenSample& sample : ScreenSample::All()) names.emplace_back(sample.name);
    return names;
}

}  // namespace

// The narrow screen is where texts don't fit, so that is where all is pressed and what it reveals is read.
TEST_P(EveryScreen, ReadsWellAndTakesEveryPress) {
    const ScreenSample& sample = *ScreenSample::Find(GetParam());
    for (const char* language : {"English", "Korean"}) {
        std::set<std::string> faults;
        PressEverything(sample, language, 1280, faults);
        Visit wide(sample, language, 1600);
        wide.Inspect(faults);
        wide.PressBack();
        for (const std::string& fault : faults) ADD_FAILURE() << language << ": " << fault;
    }
}
INSTANTIATE_TEST_SUITE_P(, EveryScreen, testing::ValuesIn(SampleNames()),
                         [](const auto& info) { return Replace(info.param, ".", "_"); });

TEST(ScreenRegister, HoldsEveryScreenClass) {
    const auto& samples = ScreenSample::All();
    for (const UIClass* uiClass : UIClass::All()) {
        const std::string name = FullName(uiClass->type);
        if (name.find("anonymous") != std::string::npos) continue;  // of a test
        EXPECT_TRUE(std::any_of(samples.begin(), samples.end(), [&](auto& sample) { return ClassIn(sample) == name; }))
            << name << " needs a SCREEN line in its source";
    }
}
