#include "Script/App/KXInGameScene.h"

#include "Script/Data/Tables/CustomTeamTable.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Tables/KXDataManagerKXT.h"
#include "Script/Data/Tables/KXLoader.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Framework/Ids/eString.h"
#include "Script/Framework/KXCoroutineKXT.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/Cheats/MatchCheats.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/MatchReports.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Players/PlayerInfoTable.h"
#include "Script/Match/Players/TeamTable.h"
#include "Script/Match/Presentation/Effects/MatchEffects.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"
#include "Script/Match/Presentation/Look/MatchPicture.h"
#include "Script/Match/Presentation/Look/ResultPicture.h"
#include "Script/Match/Presentation/Sound/MatchSounds.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Match/Tutorial/KXInGameTutorialKXT.h"
#include "Script/Platform/Ads/AD.h"
#include "Script/Platform/PlatformManager.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Framework/ExceptionHandler.h"
#include "Script/UI/InGame/KXUI_IngameMain.h"
#include "Script/UI/Login/LoadingUI.h"

namespace {

struct Audience {
    bool present = false;  // else a match runs without picture, effects and sounds
};

// Adds the running match's picture, effects and sounds to the current scene.
void AddPresentation() {
    SceneObject* show = Create("MatchPicture");
    show->Add<MatchPicture>();
    show->Add<ResultPicture>();
    show->Add<MatchSounds>();
    show->Add<MatchEffects>();
}

// Ends when the data is loaded and the loading screen, if there is one, has been up long enough to be read.
Routine<> ShowLoading() {
    constexpr float ReadingSeconds = 1.5f;
    const Ref<LoadingUI> screen = KXUIManager::Instance()->GetUI<LoadingUI>();
    for (float shown = 0; !Single::Data()->IsLoadComplate() || (screen && shown < ReadingSeconds);) {
        co_await NextFrame();
        shown += Time().UnscaledDelta();
        const float loaded = Single::Data()->IsLoadComplate() ? 1 : Single::Data()->Loader()->GetLoadPrograss() / 100;
        if (screen) screen->Set_ProgressBarValue(std::min(loaded, shown / ReadingSeconds));
    }
}

}  // namespace

void KXInGameScene::ShowMatches() { Singleton<Audience>::Instance().present = true; }

void KXInGameScene::CreateTestTeams() {
    auto& teams = TableOf<TeamTable>();
    auto& players = TableOf<PlayerInfoTable>();
    teams.Initialize();
    players.Initialize();
    auto Create = [&](eCustomTeamType type) -> TeamData* {
        const auto* team = TableOf<CustomTeamTable>().Get(type);
        if (!team) return nullptr;
        TeamData* side = teams.CreateTeam(*team);
        players.AddPlayers(*team);
        return side;
    };
    const TeamData *me = Create(eCustomTeamType::Test_Me), *you = Create(eCustomTeamType::Test_You);
    if (!me || !you) return;
    ServerInfo::Instance()->AccountIdx = me->TeamUID;
    teams.SetHomeAway(*me, *you, true);
}
Routine<> KXInGameScene::OnEnter() {
    Single::Sound()->AllStop();
    Single::GameInfo()->SetGameInfo();
    Single::Sound()->PrepareAll();
    Single::Data()->Load(eSceneType::InGame);
    co_await ShowLoading();
    try {
        Single::Data()->ThrowIfFailed();
    } catch (const std::exception& failure) {
        co_return ExceptionHandler::SetTableException(failure.what());
    }
    const bool isFirstScene = Single::Scene()->m_eBeforeScene == eSceneType::None;
    if (isFirstScene && !TableOf<TeamTable>().GetUserTeamData()) CreateTestTeams();
    Single::GameInfo()->SetGameInfo();

    MatchCheats::TakeBackWhereForbidden();
    const std::string reason = KXGameEngineKXT::Instance()->StartEngine();
    MatchReports::OnEngineStarted();
    if (!reason.empty()) throw std::runtime_error(KFSLocalization::Get(eString::Common_Popup_type5_error05) + reason);
    Single::Engine()->m_bIsStartEngin = true;
    const bool isSeen = Singleton<Audience>::Instance().present;
    if (isSeen) Platform::PlatformManager::Instance()->Init();  // a match from the command line hasn't passed the title
    Platform::AD::InitGameAD();
    if (isSeen || !Single::GameInfo()->IsWatched()) OpenIngameUI();
    if (isSeen) AddPresentation();
    constexpr int LongestWait = 60;  // frames behind the loading screen
    // `<` and not `!=`: one slow frame can run through that whole step.
    for (int i = 0; i < LongestWait && Single::GameStep()->GetCurrentStep() < eGameStep::StartGame; ++i)
        co_await NextFrame();
}
Routine<> KXInGameScene::OnRelease() {
    Platform::AD::ReleaseGameAD();
    if (KXGameEngineKXT* engine = KXGameEngineKXT::Living()) engine->m_bIsStartEngin = false;
    Single::Timer()->SetGameSpeed(1);
    Single::Timer()->ClearTimeAllEvent();
    if (!KXCoroutineKXT::IsNull()) KXCoroutineKXT::Instance()->DoDestroy();
    Single::Sound()->AllStop();
    Single::Camera()->InActiveCurrentCamera();
    MatchCheats::Set(&DevSwitches::m_ePitchType, ePitchType::None);  // a practice may have forced one
    Single::InGameTutorial()->OnMatchEnd();
    co_return;
}
void KXInGameScene::OnUnloaded() {  // until now the engine and its picture have read them
    TeamTable::Emptied();
}

SCENE(InGame, KXInGameScene, LoadingScreen)
