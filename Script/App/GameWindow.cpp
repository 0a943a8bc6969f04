#include "Script/App/GameWindow.h"

#include <csignal>
#include <thread>

#include "Script/Data/Options/DebugOptions.h"
#include "Script/Data/Options/KXGlobalKXT.h"
#include "Script/Framework/Single.h"
#include "Script/UI/Framework/ConnectInput.h"
#include "engine/app/Window.h"
#include "engine/audio/Audio.h"
#include "engine/render/Display.h"
#include "engine/scene/Loop.h"

namespace {
constexpr double FixedStep = 1.0 / 60, LongestStep = 0.1;  // seconds

// Ctrl+C, a closed terminal and the end of the session close the window as its cross does.
volatile std::sig_atomic_t s_closeAsked = 0;
void HearSignals() {
    const auto close = [](int heard) {
        s_closeAsked = 1;
        if (heard == SIGINT) std::signal(SIGINT, SIG_DFL);  // the second Ctrl+C ends a game that hangs
    };
    for (const int signal : {SIGINT, SIGTERM, SIGHUP})
        if (std::signal(signal, close) == SIG_IGN) std::signal(signal, SIG_IGN);  // as nohup wants it
}

bool DrawsOffscreen() {
    const char* driver = std::getenv("SDL_VIDEODRIVER");
    return driver && std::string_view(driver) == "offscreen";
}
}  // namespace

GameWindow::GameWindow(std::shared_ptr<const Content> content, const StartOptions& options, uint64_t seed,
                       std::filesystem::path playersFolder)
    : m_options(options), m_runtime(std::move(content), seed, std::move(playersFolder)), m_use(m_runtime) {
    TheDisplay().Resize(options.width, options.height);
}

GameWindow::~GameWindow() { TheLoop().Quit(); }

std::string GameWindow::Open(const std::string& title) {
    const bool hidden = DrawsOffscreen() || !m_options.picture.empty();
    std::string why;
    m_window = Window::Open({title, m_options.width, m_options.height, hidden, false}, why);
    if (!m_window) return why;
    m_window->events.Add(Call<&GameWindow::Hear>(this));
    DebugOptions::Current().isDeveloperStart |= m_options.dev;
    if (m_options.dev || !m_options.tool.empty()) Single::Global()->CheatMode(true);
    ConnectInput(*m_window);
    if (IsLive(m_options) && !hidden) TheAudio().Use(OpenAudioDevice());
    return {};
}

void GameWindow::Hear(const WindowEvent& event) {
    switch (event.kind) {
    case WindowEvent::Quit: m_isClosed = true; break;
    case WindowEvent::KeyDown: m_isClosed |= escapeCloses && event.id == WindowEvent::Escape; break;
    case WindowEvent::Paused:
    case WindowEvent::Resumed: {
        const bool isMinimised = event.kind == WindowEvent::Paused;
        // A maximised window that gets its old size back is "resumed", too. The relay would take it for an absence.
        if (std::exchange(m_isMinimised, isMinimised) != isMinimised) TheLoop().Pause(isMinimised);
        break;
    }
    default: break;
    }
}

void GameWindow::Run(const std::function<bool(double)>& afterFrame) {
    if (IsLive(m_options)) HearSignals();
    double last = Clock::Real();
    for (int frame = 0; !m_isClosed && !s_closeAsked && (!m_options.frames || frame < m_options.frames); ++frame) {
        m_window->Listen();
        const double now = Clock::Real(), passed = now - std::exchange(last, now);
        if (m_isMinimised) {
            std::this_thread::sleep_for(std::chrono::milliseconds(50));
            continue;
        }
        const double seconds = IsLive(m_options) ? std::min(passed, LongestStep) : FixedStep;
        TheLoop().Step(seconds);
        if (m_runtime.QuitAsked() || (afterFrame && !afterFrame(seconds))) return;
        if (const int rate = Single::Global()->GetFrameRate(); rate > 0 && rate < KXGlobalKXT::FullFrameRate)
            std::this_thread::sleep_for(std::chrono::duration<double>(now + 1.0 / rate - Clock::Real()));
    }
    if (std::exchange(m_isMinimised, false))
        TheLoop().Pause(false);  // closed while minimised: a paused game sends nothing
}

bool GameWindow::WritePicture() const {
    return m_options.picture.empty() || WriteFile(m_options.picture, TheDisplay().Picture()->Png());
}
