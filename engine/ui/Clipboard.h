#pragma once
// The text that the player has copied. With a window it is the system's clipboard; without one it stays in this game.
#include <string>

namespace engine {

class Window;

class Clipboard {
public:
    std::string Text() const;
    void SetText(const std::string& text);

    Window* window = nullptr;

private:
    std::string m_text;
};

Clipboard& TheClipboard();

}  // namespace engine
