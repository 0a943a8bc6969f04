#include "Script/App/KXInitializeScene.h"

#include "Script/Framework/Single.h"
#include "Script/UI/Framework/ExceptionHandler.h"
#include "Script/UI/Login/LoginUI.h"
#include "Script/UI/Notices/PermissionCheck.h"

Routine<> KXInitializeScene::StartUp() {
    if (!Runtime::Current().GetContent().Has("ResourceCheck.txt")) {
        const Answer<bool> permitted;
        KXUIManager::Instance()->OpenUI<PermissionCheck>()->SetResult(permitted);
        co_await permitted;
    }
    KXUIManager::Instance()->OpenUI<LoginUI>();
    ExceptionHandler::Install();
    Single::Scene()->GoTo(eSceneType::Login);
}

SCENE(Initialize, KXInitializeScene, None)
