#pragma once
#include "engine/scene/Template.h"
#include "engine/ui/Ui.h"

// Makes a sheet of Content/Templates/UI/Samples, on the screen itself or within another sheet.
inline SceneObject& OpenSheet(std::string_view path, SceneObject* parent = &TheUi().Top()) {
    return *Instantiate(Load<Template>(Format("UI/Samples/{0}", path)), parent);
}
