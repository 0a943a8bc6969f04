#include "Script/App/MatchWindow.h"

#include <thread>

#include "Script/Framework/EncryptedPlayerPrefs.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Presentation/Effects/MatchEffects.h"
#include "Script/Match/Presentation/Sound/MatchSounds.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Records/Enums.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "Script/UI/Framework/ConnectInput.h"
#include "Script/UI/InGame/MatchPanels.h"
#include "engine/app/Window.h"
#include "engine/audio/Audio.h"
#include "engine/base/Files.h"
#include "engine/render/Display.h"
#include "engine/scene/Loop.h"

namespace {

constexpr float PictureStep = 1.0f / 60;  // seconds: pictures of a given frame are the same on every machine
constexpr float LongestStep = 0.1f;
constexpr int Escape = 27;
constexpr double ResultStays = 12;     // seconds after the last out
constexpr double RecordsFollow = 0.3;  // seconds after it: then the last ones are written

// Follows every tick of the match, as the radio without a window does.
class MatchWatch : public Component {
public:
    explicit MatchWatch(int iFirstInning) : m_cRadio(iFirstInning, {}) {}
    int Order() const override { return 1000; }
    void OnTick() override {
        if (m_bIsOver || Single::Engine()->IsPause) return;
        m_cRadio.FrameMove();
        m_bIsOver = Single::GameStep()->IsCurrentStep(eGameStep::EndGame);
    }
    FIELDS()

    MatchRadio m_cRadio;
    bool m_bIsOver = false;
};

struct Viewer : Tracked {
    void Hear(const WindowEvent& event) {
        if (event.kind == WindowEvent::Quit || (!m_bPlays && event.kind == WindowEvent::KeyDown && event.id == Escape))
            m_bLeaves = true;
        if (event.kind == WindowEvent::Paused || event.kind == WindowEvent::Resumed) {
            m_bIsAway = event.kind == WindowEvent::Paused;
            TheLoop().Pause(m_bIsAway);
        }
    }
    bool m_bPlays = false;  // the back key is for the screens
    bool m_bLeaves = false, m_bIsAway = false;
};

// Where the player's settings are kept; none without a home.
std::filesystem::path PlayersFolder() {
    if (const char* strData = std::getenv("XDG_DATA_HOME"); strData && *strData)
        return std::filesystem::path(strData) / "baseball";
    const char* strHome = std::getenv("HOME");
    return strHome && *strHome ? std::filesystem::path(strHome) / ".local/share/baseball" : std::filesystem::path{};
}

bool MatchRuns() {
    const KXGameEngineKXT* pEngine = KXGameEngineKXT::Living();
    return Single::Scene()->IsCurrentScene(eSceneType::InGame) && pEngine && pEngine->m_bIsStartEngin;
}

// Its picture and sounds. They end with its scene.
MatchWatch* ShowRunningMatch(int iInnings) {
    SceneObject* pShow = Create("MatchPicture");
    pShow->Add<MatchPicture>();
    pShow->Add<MatchPanels>();
    pShow->Add<MatchSounds>();
    pShow->Add<MatchEffects>();
    auto* pWatch = Create("MatchWatch")->Add<MatchWatch>(FirstInning(iInnings));
    pWatch->m_cRadio.FrameMove();
    return pWatch;
}

}  // namespace

std::optional<int> ShowMatch(std::shared_ptr<const Content> pContent, const StartOptions& options,
                             std::string& strWhy) {
    const bool bPlayed = !options.watch, bTimed = !options.frames && options.picture.empty();
    const uint64_t iAnySeed = bTimed ? static_cast<uint64_t>(DateTime::Now().ticks) : 1;
    const MatchOrder cOrder{options.seed ? options.seed : iAnySeed,
                            options.innings ? options.innings
                            : bPlayed       ? 3
                                            : 9,
                            bPlayed,
                            0,
                            options.language,
                            bPlayed && options.practice,
                            options.clubs};
    Runtime cRuntime(std::move(pContent), cOrder.iSeed, bPlayed && bTimed ? PlayersFolder() : std::filesystem::path{});
    Runtime::Use cUse(cRuntime);
    const char* strDriver = std::getenv("SDL_VIDEODRIVER");
    const bool bHidden = strDriver && std::string_view(strDriver) == "offscreen";
    std::unique_ptr<Window> pWindow = Window::Open({"Baseball", options.width, options.height, bHidden, false}, strWhy);
    if (!pWindow && !options.picture.empty())
        pWindow = Window::Open({"Baseball", options.width, options.height, true, false}, strWhy);
    if (!pWindow) return std::nullopt;
    struct End {
        ~End() { TheLoop().Quit(); }
    } cEnd;
    Viewer cViewer;
    cViewer.m_bPlays = cOrder.bPlayed;
    pWindow->events.Add(Call<&Viewer::Hear>(&cViewer));
    ConnectInput(*pWindow);

    // Matches follow each other through the day.
    EncryptedPlayerPrefs::SetString("eStadiumTimeZone",
                                    NameOf(static_cast<PacketData::eStadiumTimeZone>((cOrder.iSeed + 2) % 3 + 1)));
    StartMatch(cOrder);
    Ref<MatchWatch> pWatch = ShowRunningMatch(cOrder.iInnings);

    if (bTimed && !bHidden) TheAudio().Use(OpenAudioDevice());
    double dLast = Clock::Real(), dOver = 0;  // seconds since the last out
    std::string strResult;                    // of the last match
    for (int i = 0; !cViewer.m_bLeaves && (!options.frames || i < options.frames); ++i) {
        pWindow->Listen();
        const double dNow = Clock::Real(), dStep = std::exchange(dLast, dNow);
        if (cViewer.m_bIsAway) {
            std::this_thread::sleep_for(std::chrono::milliseconds(50));
            continue;
        }
        const double dSeconds = bTimed ? std::min<double>(dNow - dStep, LongestStep) : PictureStep;
        TheLoop().Step(dSeconds);
        if (cRuntime.QuitAsked()) break;
        if (!pWatch && MatchRuns()) pWatch = ShowRunningMatch(cOrder.iInnings);  // the next one
        if (!pWatch || !pWatch->m_bIsOver) {
            dOver = 0;
            continue;
        }
        const double dBefore = std::exchange(dOver, dOver + dSeconds);
        if (dBefore < RecordsFollow && dOver >= RecordsFollow) strResult = ResultOf(pWatch->m_cRadio, cOrder).Final();
        if (!cOrder.bPlayed && dOver > ResultStays) break;
    }
    if (!options.picture.empty() && !WriteFile(options.picture, TheDisplay().Picture()->Png())) return 1;
    if (!strResult.empty()) std::printf("%s\n", strResult.c_str());
    return 0;
}

DESCRIBE(MatchWatch)
