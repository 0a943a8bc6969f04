#pragma once
// The window, its OpenGL context, and what it hears. Without a display it draws out of sight, for pictures.
#include <memory>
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
        Text
    } kind;
    int id = 0;        // of the finger; the mouse is 0. Of a key: its code, letters as in ASCII, escape 27
    Vec2 point;        // pixels from the lower left
    std::string text;  // entered
    float age = 0;     // seconds since the device reported it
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
    void EnterText(bool wanted);  // the on-screen keyboard, where there is one
    std::string Clipboard() const;
    void SetClipboard(const std::string& text);

private:
    Window();
    struct Handles;
    std::unique_ptr<Handles> m_handles;
};

}  // namespace engine
