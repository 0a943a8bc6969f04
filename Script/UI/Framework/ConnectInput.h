#pragma once
// Passes a window's events to the screens: touches, typed text and the back key; and copied text to its clipboard.
#include "Script/Framework/EventManager.h"

namespace engine {
class Window;
}

// Puts a text on the system's clipboard.
struct OnCopyText : GameEvent {
    std::string text;
};

// The window and the running game must both outlive its use.
void ConnectInput(engine::Window& window);
