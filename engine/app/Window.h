#pragma once
// The window, its OpenGL context and its input events. Without a display it renders offscreen, for screenshots.
#include <memory>
#include <optional>
#include <string>

#include "engine/base/Event.h"
#include "engine/base/Math.h"

namespace engine {

struct WindowEvent {
    enum Kind {
        Quit,
        Paused,
        Resumed,
        Focused,
        Unfocused,
        Resized,
        KeyDown,
        KeyUp,
        TouchDown,
        TouchMove,
        TouchUp,
        Text,
        Composing,  // the text of a letter that an input method has not finished; empty: none any more
        KeyRepeat,
        Wheel
    } kind;
    enum Key {  // those that write no letter
        Erase = 8,
        Return = 13,
        Escape = 27,
        Delete = 127,
        Home = 0x4000004a,
        End = 0x4000004d,
        Right = 0x4000004f,
        Left,
        Down,
        Up
    };
    int id = 0;            // of the finger; the mouse is 0. Of a key: its code, letters as in ASCII
    Vec2 point;            // pixels from the lower left
    std::string text;      // entered
    float age = 0;         // seconds since the device reported it
    bool control = false;  // of a key: the control key is held
    Vec2 notches{};        // of the wheel: to the right, and up, away from the hand
};

class Window {
public:
    struct Options {
        std::string title;
        int width = 1280, height = 720;
        bool hidden = false;  // draws out of sight
        bool fullScreen = false;
    };
    // None when there is no display or no usable OpenGL; `why` then says so in one sentence.
    static std::unique_ptr<Window> Open(const Options& options, std::string& why);
    ~Window();
    Window(const Window&) = delete;

    void Listen();  // hands what happened since to `events`
    Event<const WindowEvent&> events;
    // Turns typing on for a field, given in pixels from the lower left, or off. An input method shows its choices
    // there.
    void EnterText(std::optional<Rect> field);
    std::string Clipboard() const;
    void SetClipboard(const std::string& text);

private:
    Window();
    struct Handles;
    std::unique_ptr<Handles> m_handles;
};

}  // namespace engine
