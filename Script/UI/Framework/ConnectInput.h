#pragma once
// Passes a window's events to the screens: touches, typed text and the back key; and copied text to its clipboard.
#include "Script/Framework/EventManager.h"

namespace engine {
class Window;
struct WindowEvent;
}  // namespace engine

// The window and the running game must both outlive its use.
void ConnectInput(engine::Window& window);

// After ./play --dev, or when the last server has allowed it.
bool IsConsoleAllowed();

// F12 opens and closes the developer console.
void OnConsoleKey(const engine::WindowEvent& event);
constexpr int ConsoleKey = 0x40000045;

// Raised for a key that goes down while no text field takes the keys. Letters and digits are their ASCII codes.
struct OnKeyDownEvent : GameEvent {
    int key = 0;
};
