#pragma once
// Hands what a window hears to the screens: touches, typed text and the back key.
namespace engine {
class Window;
}

// For as long as both the window and the running game live.
void ConnectInput(engine::Window& window);
