#include "Script/UI/InGame/Hud/Spare/DamageHUD.h"

#include "Script/UI/Kit/KeyMotion.h"
#include "engine/ui/Label.h"

void DamageHUD::SetHUD(int gold) { Rise("Number", Format("{0} Gold", gold), {1, 235 / 255.0f, 4 / 255.0f, 1}); }
void DamageHUD::SetHUD(int damage, Color color) { Rise("Number", Format("{0}", -damage), color); }
void DamageHUD::SetCriticalHUD(int damage, Color color) { Rise("Critical", Format("{0}", -damage), color); }

void DamageHUD::Rise(std::string_view style, std::string_view text, Color color) {
    SceneObject* child = Float(style, m_fOffsetY, 0);
    if (!child) return;
    Label& label = *child->Below("Text")->Get<Label>();
    label.SetText(text);
    label.color = color;
    child->Get<KeyMotion>()->Play("Rise");
}

DESCRIBE(DamageHUD)
