#include "Script/UI/Widgets/Spare/AndroidSplitLoadFirstScene.h"

#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/scene/Scenes.h"

void AndroidSplitLoadFirstScene::OnStart() {
    if (dataPath.empty()) dataPath = Folder(eFolder::Content).string();
    Start(ErrorMassage());
    Write(label, "");
}

void AndroidSplitLoadFirstScene::OnFrame() {
    if (obbisok || dataPath.find(".obb") == std::string::npos) return;
    obbisok = true;
    Write(label, "");
    TheScenes().Load(nextScene);
}

Routine<> AndroidSplitLoadFirstScene::ErrorMassage() {
    constexpr double Patience = 10;  // seconds
    co_await Seconds(Patience);
    if (!obbisok) Write(label, "There is an installation error with this application, Please re-install!");
}

DESCRIBE(AndroidSplitLoadFirstScene)
