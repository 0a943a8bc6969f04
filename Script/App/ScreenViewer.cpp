#include "Script/App/ScreenViewer.h"

#include <cstdio>

#include "Script/App/MatchRun.h"
#include "Script/App/SampleAccount.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/UI/Framework/ConnectInput.h"
#include "Script/UI/InGame/MatchPanels.h"
#include "engine/app/Window.h"
#include "engine/audio/Audio.h"
#include "engine/render/Display.h"
#include "engine/scene/Loop.h"

namespace {

constexpr int SettleFrames = 30;       // a second
constexpr int PictureFrames = 3;       // widgets may render their pictures a few in each frame
constexpr double PictureStep = 0.001;  // seconds
constexpr double LongestStep = 0.1;

void RunWindow(Window& window) {
    window.events.Add(Callback<const WindowEvent&>(nullptr, "Quit", [](const WindowEvent& event) {
        if (event.kind == WindowEvent::Quit) Runtime::Current().Quit();
    }));
    ConnectInput(window);
    TheAudio().Use(OpenAudioDevice());
    for (double last = Clock::Real(); !Runtime::Current().QuitAsked();) {
        window.Listen();
        const double now = Clock::Real();
        TheLoop().Step(std::min(now - std::exchange(last, now), LongestStep));
    }
}

}  // namespace

void OpenSample(const ScreenSample& sample) {
    LoadSampleAccount();
    if (sample.stage == ScreenSample::Stage::Match) {
        StartMatch({.iSeed = 1, .iInnings = 3, .bPlayed = true});
        SceneObject* show = Create("MatchPicture");
        show->Add<MatchPicture>();
        show->Add<MatchPanels>();
    }
    sample.open();
    if (sample.stage == ScreenSample::Stage::Lobby) TheLoop().Steps(SettleFrames);
}

int ViewScreen(std::shared_ptr<const Content> content, const StartOptions& options) {
    if (options.screen == "list") {
        for (const ScreenSample& sample : ScreenSample::All()) std::puts(std::string(sample.name).c_str());
        return 0;
    }
    const ScreenSample* sample = ScreenSample::Find(options.screen);
    if (!sample) throw std::runtime_error(Format("There is no screen {0}. --screen list names them.", options.screen));

    Runtime runtime(std::move(content), 1);
    Runtime::Use use(runtime);
    std::unique_ptr<Window> window;
    struct End {
        ~End() { TheLoop().Quit(); }
    } end;
    if (!options.language.empty()) KFSLocalization::Choose(options.language);
    TheDisplay().Resize(options.width, options.height);
    OpenSample(*sample);  // before the window opens, so that its frames aren't rendered

    const bool hidden = !options.picture.empty();
    std::string why;
    window = Window::Open({options.screen, options.width, options.height, hidden, false}, why);
    if (!window) throw std::runtime_error(why);
    if (!hidden) {
        RunWindow(*window);
        return 0;
    }
    for (int i = 0; i < (options.frames ? options.frames : PictureFrames); ++i)
        TheLoop().Step(options.frames ? Clock::TickLength : PictureStep);
    return WriteFile(options.picture, TheDisplay().Picture()->Png()) ? 0 : 1;
}
