#pragma once
// The place at the left of the console where tools show figures and widgets.
#include "Script/UI/Framework/BaseUI.h"
#include "engine/ui/Touches.h"

class ToolStage : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/ToolStage", .UIType = eUIType::Modeless, .depthGroup = 1980};

    // Shows a part of Templates/UI/DevTools.txt. It ends with the scene.
    static SceneObject& Show(std::string_view part);

    Ref<SceneObject> room;
    FIELDS(room)
};

// A drag across its widget turns the figure below it, a degree for each unit.
class TurnByDrag : public Control, public Touchable {
public:
    FIELDS_AFTER(Control)
    void TouchDrag(Vec2 moved) override;
};
