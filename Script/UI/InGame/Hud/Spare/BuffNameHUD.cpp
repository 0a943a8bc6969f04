#include "Script/UI/InGame/Hud/Spare/BuffNameHUD.h"

#include "engine/ui/Label.h"

void BuffNameHUD::SetBuffNameHUD(std::string_view text) {
    constexpr float PlusY = 30;  // units
    if (SceneObject* child = Float("Name", 0, PlusY)) child->Get<Label>()->SetText(text);
}

DESCRIBE(BuffNameHUD)
