#pragma once
// Passes a window's events to the screens: touches, typed text and the back key; and copied text to its clipboard.
namespace engine {
class Window;
}

// The window and the running game must both outlive its use.
void ConnectInput(engine::Window& window);
