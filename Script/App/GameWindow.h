#pragma once
// A running game in its window: the one loop that every command with a picture runs.
#include "Script/App/StartOptions.h"
#include "Script/Game.h"

namespace engine {
class Window;
struct WindowEvent;
}  // namespace engine

class GameWindow : public Tracked {
public:
    // Makes the game and binds it to this thread. Steps taken before Open are not rendered.
    GameWindow(std::shared_ptr<const Content> content, const StartOptions& options, uint64_t seed,
               std::filesystem::path playersFolder = {});
    ~GameWindow() override;

    // Live: the game follows the wall clock and sounds. With --frames or --picture every frame is equally long, so
    // that a picture is the same on every machine.
    static bool IsLive(const StartOptions& options) { return !options.frames && options.picture.empty(); }

    std::string Open(const std::string& title);  // empty, or one sentence on why no window can be had
    // Until the game quits, the window is closed, --frames have passed or `afterFrame` answers false. That gets the
    // frame's seconds.
    void Run(const std::function<bool(double)>& afterFrame = {});
    bool WritePicture() const;  // when the options ask for one; false when that failed

    bool escapeCloses = false;  // else it is the screens' back key

private:
    void Hear(const WindowEvent& event);

    const StartOptions& m_options;
    Runtime m_runtime;
    Runtime::Use m_use;
    std::unique_ptr<Window> m_window;
    bool m_isClosed = false, m_isMinimised = false;
};
