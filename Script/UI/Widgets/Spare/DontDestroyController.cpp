#include "Script/UI/Widgets/Spare/DontDestroyController.h"

#include "engine/scene/Scenes.h"

DESCRIBE(DontDestroyController)

void DontDestroyController::OnCreate() { TheScenes().Keep(Object()); }
