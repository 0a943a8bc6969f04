#include "Script/UI/Framework/ConnectInput.h"

#include "Script/Data/Options/DebugOptions.h"
#include "Script/UI/Framework/BackKeyManager.h"
#include "Script/UI/Framework/BaseUI.h"
#include "Script/UI/Framework/RecentLog.h"
#include "engine/app/Window.h"
#include "engine/data/Preferences.h"
#include "engine/ui/Clipboard.h"
#include "engine/ui/Touches.h"

namespace {

struct OpenConsole {
    Ref<BaseUI> screen;
};

void AnnounceKey(const WindowEvent& event) {
    if (event.kind != WindowEvent::KeyDown || TheTouches().Selected()) return;
    OnKeyDownEvent down;
    down.key = event.id;
    EventManager::Instance().TriggerEvent(down);
}

}  // namespace

void ConnectInput(Window& window) {
    window.events.Add(Call<&BackKeyManager::OnWindowEvent>(BackKeyManager::Instance()));
    window.events.Add(Call<&KXInputSTG::OnWindowEvent>(KXInputSTG::Instance()));
    window.events.Add(
        Callback<const WindowEvent&>(nullptr, "Touches", [](const WindowEvent& event) { TheTouches().Hear(event); }));
    window.events.Add({nullptr, "OnConsoleKey", OnConsoleKey});
    window.events.Add({nullptr, "AnnounceKey", AnnounceKey});
    RecentLog::Lines();  // the first call starts the recording
    TheClipboard().window = &window;
    TheTouches().onTextWanted.Add(
        {nullptr, "Window", [&window](std::optional<Rect> field) { window.EnterText(field); }});
}

bool IsConsoleAllowed() { return DebugOptions::Current().isDeveloperStart || ThePreferences().Int("IsDevOption") == 1; }

void OnConsoleKey(const WindowEvent& event) {
    if (event.kind != WindowEvent::KeyDown || event.id != ConsoleKey) return;
    constexpr std::string_view Console = "DebugConsole";  // it stands in a higher layer
    Ref<BaseUI>& console = Runtime::Current().Service<OpenConsole>().screen;
    if (console && console->IsOpen()) return console->Hide();
    if (IsConsoleAllowed()) console = KXUIManager::Instance()->OpenUI(Console);
}
