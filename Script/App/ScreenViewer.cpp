#include "Script/App/ScreenViewer.h"

#include <cstdio>

#include "Script/App/GameWindow.h"
#include "Script/App/KXInGameScene.h"
#include "Script/App/MatchRun.h"
#include "Script/App/SampleAccount.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/UI/Money/MoneyUI.h"
#include "Script/UI/Money/PlayerLvInfoUI.h"
#include "Script/UI/Search/SampleMatch.h"
#include "engine/render/Pictures.h"
#include "engine/scene/Loop.h"
#include "engine/ui/Ui.h"

namespace {

constexpr int SettleFrames = 30;      // a second
constexpr int MatchSettleFrames = 9;  // its panels have slid in, and play has not moved far
constexpr int LeastPictureFrames = 2, MostPictureFrames = 300;
constexpr double PictureStep = 0.001;  // seconds

// The lobby scene's bars, for a sample that keeps room for them.
void ShowHeaderBars() {
    KXUIManager& screens = *KXUIManager::Instance();
    const BaseUI* main = screens.CurrentBaseUI();
    if (!TheUi().Top().GetDown<BarRoom>() && !(main && FullName(typeid(*main)).ends_with("Lobby"))) return;
    screens.OpenUI<MoneyUI>()->Show(true);
    screens.OpenUI<PlayerLvInfoUI>()->OnChangeMainUI();
    TheLoop().Steps(SettleFrames);
}

}  // namespace

void OpenSample(const ScreenSample& sample) {
    LoadSampleAccount();
    using enum ScreenSample::Stage;
    const bool inMatch = sample.stage != Lobby;
    KXInGameScene::ShowMatches();  // also one that is started from the lobby's samples
    if (sample.stage == Relay || sample.stage == Ranked) {
        SampleMatch::Enter(sample.stage == Ranked ? PacketData::eGameMode::VexorLeague : PacketData::eGameMode::PvP);
    } else if (sample.stage == Tutorial) {
        StartTutorialMatch();
    } else if (inMatch) {
        StartMatch({.iInnings = 2, .bPlayed = true, .bPractice = sample.stage == Practice});
    }
    sample.open();
    TheLoop().Steps(inMatch ? MatchSettleFrames : SettleFrames);
}

void RenderStill() {
    for (int i = 0; i < LeastPictureFrames; ++i) TheLoop().Step(PictureStep);
    for (int i = 0; i < MostPictureFrames && ThePictures().Waiting(); ++i) TheLoop().Step(PictureStep);
}

int ViewScreen(std::shared_ptr<const Content> content, const StartOptions& options) {
    if (options.screen == "list") {
        for (const ScreenSample& sample : ScreenSample::All()) std::puts(std::string(sample.name).c_str());
        return 0;
    }
    const ScreenSample* sample = ScreenSample::Find(options.screen);
    if (!sample) throw std::runtime_error(Format("There is no screen {0}. --screen list names them.", options.screen));

    GameWindow window(std::move(content), options, 1);
    if (!options.language.empty()) KFSLocalization::Choose(options.language);
    OpenSample(*sample);  // before the window opens, so that its frames aren't rendered
    if (sample->stage == ScreenSample::Stage::Lobby) ShowHeaderBars();
    if (const std::string why = window.Open(options.screen); !why.empty()) throw std::runtime_error(why);

    if (options.picture.empty() || options.frames) {
        window.Run();
    } else {
        RenderStill();
    }
    return window.WritePicture() ? 0 : 1;
}
