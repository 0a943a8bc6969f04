#include "Script/App/MatchWindow.h"

#include <thread>

#include "Script/Framework/EncryptedPlayerPrefs.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Presentation/Look/MatchPanels.h"
#include "Script/Match/Presentation/Sound/MatchSounds.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Network/Data/Enums.h"
#include "engine/app/Window.h"
#include "engine/audio/Audio.h"
#include "engine/base/Files.h"
#include "engine/render/Display.h"
#include "engine/scene/Loop.h"

namespace {

constexpr float PictureStep = 1.0f / 60;  // seconds: pictures of a given frame are the same on every machine
constexpr float LongestStep = 0.1f;
constexpr int Escape = 27;
constexpr double ResultStays = 12;        // seconds after the last out

// Follows every tick of the match, as the radio without a window does.
class MatchWatch : public Component {
public:
    explicit MatchWatch(int iFirstInning) : m_cRadio(iFirstInning, {}) {}
    int Order() const override { return 1000; }
    void OnTick() override {
        if (m_bIsOver) return;
        m_cRadio.FrameMove();
        m_bIsOver = Single::GameStep()->IsCurrentStep(eGameStep::EndGame);
    }
    FIELDS()

    MatchRadio m_cRadio;
    bool m_bIsOver = false;
};

struct Viewer : Tracked {
    void Hear(const WindowEvent& event) {
        if (event.kind == WindowEvent::Quit || (event.kind == WindowEvent::KeyDown && event.id == Escape)) m_bLeaves = true;
        if (event.kind == WindowEvent::Paused || event.kind == WindowEvent::Resumed) {
            m_bIsAway = event.kind == WindowEvent::Paused;
            TheLoop().Pause(m_bIsAway);
        }
    }
    bool m_bLeaves = false, m_bIsAway = false;
};

}  // namespace

std::optional<int> ShowMatch(std::shared_ptr<const Content> pContent, const StartOptions& options, std::string& strWhy) {
    const MatchOrder cOrder{options.seed ? options.seed : 1, options.innings ? options.innings : 9};
    Runtime cRuntime(std::move(pContent), cOrder.iSeed);
    Runtime::Use cUse(cRuntime);
    const char* strDriver = std::getenv("SDL_VIDEODRIVER");
    const bool bHidden = strDriver && std::string_view(strDriver) == "offscreen";
    std::unique_ptr<Window> pWindow = Window::Open({"Baseball", options.width, options.height, bHidden, false}, strWhy);
    if (!pWindow && !options.picture.empty()) pWindow = Window::Open({"Baseball", options.width, options.height, true, false}, strWhy);
    if (!pWindow) return std::nullopt;
    struct End {
        ~End() { TheLoop().Quit(); }
    } cEnd;
    Viewer cViewer;
    pWindow->events.Add(Call<&Viewer::Hear>(&cViewer));

    // Matches follow each other through the day.
    EncryptedPlayerPrefs::SetString("eStadiumTimeZone", NameOf(static_cast<PacketData::eStadiumTimeZone>((cOrder.iSeed + 2) % 3 + 1)));
    StartMatch(cOrder);
    auto* pWatch = Create("MatchWatch")->Add<MatchWatch>(FirstInning(cOrder.iInnings));
    SceneObject* pShow = Create("MatchPicture");
    pShow->Add<MatchPicture>();
    pShow->Add<MatchPanels>();
    pShow->Add<MatchSounds>();
    pWatch->m_cRadio.FrameMove();

    const bool bTimed = !options.frames && options.picture.empty();
    if (bTimed && !bHidden) TheAudio().Use(OpenAudioDevice());
    double dLast = Clock::Real(), dOver = 0;
    for (int i = 0; !cViewer.m_bLeaves && (!options.frames || i < options.frames); ++i) {
        pWindow->Listen();
        const double dNow = Clock::Real(), dStep = std::exchange(dLast, dNow);
        if (cViewer.m_bIsAway) {
            std::this_thread::sleep_for(std::chrono::milliseconds(50));
            continue;
        }
        const double dSeconds = bTimed ? std::min<double>(dNow - dStep, LongestStep) : PictureStep;
        TheLoop().Step(dSeconds);
        if (pWatch->m_bIsOver && (dOver += dSeconds) > ResultStays) break;
    }
    if (!options.picture.empty() && !WriteFile(options.picture, TheDisplay().Picture()->Png())) return 1;
    if (pWatch->m_bIsOver) std::printf("%s\n", ResultOf(pWatch->m_cRadio, cOrder).Final().c_str());
    return 0;
}

DESCRIBE(MatchWatch)
