// Registers the sample sheets of the kit and of the screen families, and fills in what a screen's code would.
#include "Script/DevTools/SampleSheet.h"
#include "Script/Records/ServerTime.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Kit/KeyedList.h"
#include "Script/UI/Kit/ListBox.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Widgets/TimerUI.h"
#include "engine/scene/Loop.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/StateLooks.h"

namespace {

void Count(const SceneObject& countdown, double hours, double minutes, double seconds = 0) {
    const TimeSpan left = TimeSpan::Hours(hours) + TimeSpan::Minutes(minutes) + TimeSpan::Seconds(seconds);
    countdown.Get<TimerUI>()->Play(ServerTime() + left);
}

SceneObject& OpenKitSheet(std::string_view name) {
    SceneObject& sheet = OpenSheet(name);
    for (const TimerUI* timer : sheet.AllDown<TimerUI>()) Count(timer->Object(), 52, 10);
    return sheet;
}

void OpenMenus() {
    const SceneObject& sheet = OpenKitSheet("Menus");
    Count(*sheet.Below("LastDay"), 7, 12, 40);
    Count(*sheet.Below("LastHour"), 0, 42, 10);
    sheet.Below("Typed")->Get<InputField>()->Select();
}
void OpenBasics() {
    for (MenuButton* button : OpenKitSheet("Basics").AllDown<MenuButton>())
        if (button->Object().name.ends_with("Pressed")) button->SetState(ButtonState::Pressed);
}

void OpenList(std::string_view name, size_t count, void (*fill)(SceneObject& item, size_t index) = nullptr) {
    OpenKitSheet(name).GetDown<ListBox>()->Fill<Widget>(count, [&](Widget& item, size_t index) {
        if (fill) fill(item.Object(), index);
    });
}
void FillRank(SceneObject& row, size_t index) {
    constexpr size_t Own = 4;
    row.Below("Rank")->Get<Label>()->SetText(Format("{0}", index + 1));
    row.Get<StateLooks>()->Set(index == Own ? "Own" : "Normal");
}
void OpenRanking(size_t count) {
    std::vector<KeyedList::Entry> entries;
    while (entries.size() < count) entries.push_back({std::make_shared<size_t>(entries.size())});
    OpenKitSheet("Family/List").GetDown<KeyedList>()->Show(std::move(entries), FillRank);
}
void FillTicket(SceneObject& ticket, size_t index) {
    constexpr std::string_view States[] = {"Taken", "Locked", "Ready", "Locked", "Normal"};
    constexpr size_t Reached = 3;
    ticket.Get<StateLooks>()->Set(States[std::min(index, std::size(States) - 1)]);
    ticket.Below("Count")->Get<Label>()->SetText(Format("{0}", index + 10));
    ticket.Below("Passed")->Get<Sprite>()->fill = index < Reached ? 1 : 0;
    ticket.Below("Step")->Get<StateLooks>()->Set(index + 1 == Reached ? "Current"
                                                 : index < Reached    ? "Reached"
                                                                      : "Ahead");
}

}  // namespace

SAMPLE("Kit.menus", OpenMenus)
SAMPLE("Kit.basics", OpenBasics)
SAMPLE("Family.Stage", [] { OpenKitSheet("Family/Stage"); })
SAMPLE("Family.Wait", [] { OpenKitSheet("Family/Wait"); })
SAMPLE("Family.Show", [] { OpenKitSheet("Family/Show"); })
SAMPLE("Family.Stall", [] { OpenKitSheet("Family/Stall"); })
SAMPLE("Family.Track", [] { OpenList("Family/Track", 30, FillTicket); })
SAMPLE("Family.Boards", [] { OpenList("Family/Boards", 3); })
SAMPLE("Family.List", [] { OpenRanking(1000); })
SAMPLE("Family.List.empty", [] { OpenRanking(0); })
SAMPLE("Family.Desk", [] { OpenKitSheet("Family/Desk"); })
SAMPLE("Family.DeskWithShelf", [] { OpenList("Family/DeskWithShelf", 20); })
SAMPLE("Family.Sheet", [] { OpenKitSheet("Family/Sheet"); })
SAMPLE("Family.Poster", [] { OpenKitSheet("Family/Poster"); })
SAMPLE("Family.Popup", [] { OpenKitSheet("Family/Popup"); })
