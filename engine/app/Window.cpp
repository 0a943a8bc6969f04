#include "engine/app/Window.h"

#include <SDL.h>

#include <cmath>

#include "engine/app/Machine.h"
#include "engine/render/Display.h"

namespace engine {

namespace {
// The screens need a shape of 4:3 or wider: of a taller window, as at one half of a desktop, they take the lower part.
void FitDisplay(SDL_Window* window) {
    int width = 0, height = 0;
    SDL_GL_GetDrawableSize(window, &width, &height);
    TheDisplay().Resize(width, std::min(height, width * 3 / 4));
}
}  // namespace

struct Window::Handles {
    SDL_Window* window = nullptr;
    SDL_GLContext context = nullptr;
};

Window::Window() : m_handles(std::make_unique<Handles>()) {}

std::unique_ptr<Window> Window::Open(const Options& options, std::string& why) {
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");  // a click that also brings the window to the front counts
    if (options.hidden) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) {
        why = std::string("There is no display: ") + SDL_GetError();
        return nullptr;
    }
    std::unique_ptr<Window> window(new Window);
    const std::string driver =
        SDL_GetCurrentVideoDriver();  // where there is no display, the library may draw for nobody
    if (!options.hidden && (driver == "offscreen" || driver == "dummy")) {
        why = "There is no display.";
        return nullptr;
    }
    Handles& handles = *window->m_handles;
    uint32_t flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
    if (options.fullScreen) flags |= SDL_WINDOW_FULLSCREEN_DESKTOP;
    bool embedded = false;
    for (const bool es : {false, true}) {
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, es ? SDL_GL_CONTEXT_PROFILE_ES : SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, es ? 0 : 3);
        SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);  // the world has a picture of its own
        handles.window = SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                          options.width, options.height, flags);
        if (handles.window) handles.context = SDL_GL_CreateContext(handles.window);
        embedded = es;
        if (handles.context) break;
        if (handles.window) SDL_DestroyWindow(handles.window);
        handles.window = nullptr;
    }
    auto device = handles.context ? MakeGlDevice(&SDL_GL_GetProcAddress, embedded) : nullptr;
    if (!device) {
        why = std::string("The display offers no OpenGL 3.3 or OpenGL ES 3: ") + SDL_GetError();
        return nullptr;
    }
    if (!options.hidden) SDL_SetWindowMinimumSize(handles.window, 480, 360);
    SDL_StopTextInput();  // on by default; an input method would take the keys although no field is selected
    SDL_GL_SetSwapInterval(options.hidden ? 0 : 1);
    FitDisplay(handles.window);
    if (float dpi = 0; SDL_GetDisplayDPI(SDL_GetWindowDisplayIndex(handles.window), &dpi, nullptr, nullptr) == 0)
        TheMachine().facts["dpi"] = std::to_string(std::lround(dpi));
    TheDisplay().keepSmooth = options.hidden;
    SDL_Window* shown = options.hidden ? nullptr : handles.window;
    TheDisplay().Attach(std::move(device), [shown] {
        if (shown) SDL_GL_SwapWindow(shown);
    });
    return window;
}

Window::~Window() {
    if (m_handles->context) {
        TheDisplay().Detach();
        SDL_GL_DeleteContext(m_handles->context);
    }
    if (m_handles->window) SDL_DestroyWindow(m_handles->window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

namespace {
static_assert(WindowEvent::Erase == int{SDLK_BACKSPACE} && WindowEvent::Return == int{SDLK_RETURN} &&
              WindowEvent::Delete == int{SDLK_DELETE} && WindowEvent::Home == int{SDLK_HOME} &&
              WindowEvent::End == int{SDLK_END} && WindowEvent::Right == int{SDLK_RIGHT} &&
              WindowEvent::Left == int{SDLK_LEFT} && WindowEvent::Down == int{SDLK_DOWN} &&
              WindowEvent::Up == int{SDLK_UP});

std::optional<WindowEvent::Kind> HearWindow(SDL_Window* window, int event) {
    switch (event) {
    case SDL_WINDOWEVENT_MINIMIZED: return WindowEvent::Paused;
    case SDL_WINDOWEVENT_RESTORED: return WindowEvent::Resumed;
    case SDL_WINDOWEVENT_FOCUS_GAINED: return WindowEvent::Focused;
    case SDL_WINDOWEVENT_FOCUS_LOST: return WindowEvent::Unfocused;
    case SDL_WINDOWEVENT_SIZE_CHANGED: FitDisplay(window); return WindowEvent::Resized;
    default: return {};
    }
}
}  // namespace

void Window::Listen() {
    int width = 0, height = 0;
    SDL_GetWindowSize(m_handles->window, &width, &height);
    const float scale = static_cast<float>(TheDisplay().Width()) / static_cast<float>(width);
    const auto mouse = [&](int x, int y) {
        return Vec2{static_cast<float>(x), static_cast<float>(height - y)} * scale;
    };
    SDL_Event e;
    while (SDL_PollEvent(&e)) {
        WindowEvent heard{};
        switch (e.type) {
        case SDL_QUIT: heard.kind = WindowEvent::Quit; break;
        case SDL_WINDOWEVENT:
            if (const auto change = HearWindow(m_handles->window, e.window.event)) heard.kind = *change;
            else continue;
            break;
        case SDL_KEYDOWN:
        case SDL_KEYUP:
            heard.kind = e.type == SDL_KEYUP ? WindowEvent::KeyUp
                         : e.key.repeat      ? WindowEvent::KeyRepeat
                                             : WindowEvent::KeyDown;
            heard.id = e.key.keysym.sym == SDLK_AC_BACK ? SDLK_ESCAPE : e.key.keysym.sym;
            heard.control = (e.key.keysym.mod & KMOD_CTRL) != 0;
            break;
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            if (e.button.button != SDL_BUTTON_LEFT) continue;
            heard.kind = e.type == SDL_MOUSEBUTTONDOWN ? WindowEvent::TouchDown : WindowEvent::TouchUp;
            heard.point = mouse(e.button.x, e.button.y);
            break;
        case SDL_MOUSEMOTION:
            if (!(e.motion.state & SDL_BUTTON_LMASK)) continue;
            heard.kind = WindowEvent::TouchMove;
            heard.point = mouse(e.motion.x, e.motion.y);
            break;
        case SDL_MOUSEWHEEL:
            heard.kind = WindowEvent::Wheel;
            heard.point = mouse(e.wheel.mouseX, e.wheel.mouseY);
            heard.notches = {e.wheel.preciseX, e.wheel.preciseY};
            break;
        case SDL_FINGERDOWN:
        case SDL_FINGERUP:
        case SDL_FINGERMOTION:
            heard.kind = e.type == SDL_FINGERDOWN ? WindowEvent::TouchDown
                         : e.type == SDL_FINGERUP ? WindowEvent::TouchUp
                                                  : WindowEvent::TouchMove;
            heard.id = static_cast<int>(e.tfinger.fingerId % 1000) + 1;
            heard.point =
                Vec2{e.tfinger.x * static_cast<float>(width), (1 - e.tfinger.y) * static_cast<float>(height)} * scale;
            break;
        case SDL_TEXTEDITING:
            heard.kind = WindowEvent::Composing;
            heard.text = e.edit.text;
            break;
        case SDL_TEXTINPUT:
            heard.kind = WindowEvent::Text;
            heard.text = e.text.text;
            break;
        default: continue;
        }
        heard.age = static_cast<float>(SDL_GetTicks() - e.common.timestamp) / 1000;
        events.Raise(heard);
    }
}

void Window::EnterText(std::optional<Rect> field) {
    if (!field) return SDL_StopTextInput();
    int width = 0, height = 0;
    SDL_GetWindowSize(m_handles->window, &width, &height);
    const float scale = static_cast<float>(width) / static_cast<float>(TheDisplay().Width());
    SDL_Rect place{ToInt(field->x * scale), height - ToInt((field->y + field->height) * scale),
                   ToInt(field->width * scale), ToInt(field->height * scale)};
    SDL_SetTextInputRect(&place);
    SDL_StartTextInput();
}
std::string Window::Clipboard() const {
    char* text = SDL_GetClipboardText();
    std::string copy = text ? text : "";
    SDL_free(text);
    return copy;
}
void Window::SetClipboard(const std::string& text) { SDL_SetClipboardText(text.c_str()); }

}  // namespace engine
