#include "Script/UI/Widgets/Spare/DontDestroyController.h"

#include "engine/scene/Scenes.h"

void DontDestroyController::OnCreate() { TheScenes().Keep(Object()); }

DESCRIBE(DontDestroyController)
