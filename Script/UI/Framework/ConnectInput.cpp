#include "Script/UI/Framework/ConnectInput.h"

#include "Script/UI/Framework/BackKeyManager.h"
#include "engine/app/Window.h"
#include "engine/ui/Clipboard.h"
#include "engine/ui/Touches.h"

void ConnectInput(Window& window) {
    window.events.Add(Call<&BackKeyManager::OnWindowEvent>(BackKeyManager::Instance()));
    window.events.Add(Call<&KXInputSTG::OnWindowEvent>(KXInputSTG::Instance()));
    window.events.Add(
        Callback<const WindowEvent&>(nullptr, "Touches", [](const WindowEvent& event) { TheTouches().Hear(event); }));
    TheClipboard().window = &window;
    TheTouches().onTextWanted.Add(
        {nullptr, "Window", [&window](std::optional<Rect> field) { window.EnterText(field); }});
}
