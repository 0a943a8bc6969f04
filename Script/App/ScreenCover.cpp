#include "Script/App/ScreenCover.h"

#include "Script/Framework/Single.h"
#include "Script/UI/Framework/SceneAwning.h"
#include "Script/UI/Login/LoadingUI.h"

namespace {

void CloseLoadingScreen() {
    if (auto* loading = KXUIManager::Instance()->GetUI<LoadingUI>()) loading->DestoryLoadingUI();
}

void LiftAwning() {
    if (auto* awning = KXUIManager::Instance()->GetUI<SceneAwning>()) awning->Lift();
}

}  // namespace

void ScreenCover::Install() { Single::Scene()->SetCover(&Singleton<ScreenCover>::Instance()); }

Routine<> ScreenCover::Close(eSceneCover kind) {
    if (kind == eSceneCover::None) co_return Open();
    if (auto* awning = KXUIManager::Instance()->OpenUI<SceneAwning>()) co_await awning->Drop();
    CloseLoadingScreen();  // of a load that was stopped
    if (kind != eSceneCover::LoadingScreen) co_return;
    KXUIManager::Instance()->OpenUI<LoadingUI>()->Set_ProgressBarValue(0);
    LiftAwning();
}

void ScreenCover::Open() {
    CloseLoadingScreen();
    LiftAwning();
}
