#include "Script/App/ScreenCover.h"

#include "Script/Framework/Single.h"
#include "Script/UI/Framework/SceneAwning.h"

void ScreenCover::Install() { Single::Scene()->SetCover(&Singleton<ScreenCover>::Instance()); }

Routine<> ScreenCover::Close(eSceneCover kind) {
    if (kind == eSceneCover::None) co_return Open();
    if (auto* awning = KXUIManager::Instance()->OpenUI<SceneAwning>()) co_await awning->Drop();
}

void ScreenCover::Open() {
    if (auto* awning = KXUIManager::Instance()->GetUI<SceneAwning>()) awning->Lift();
}
