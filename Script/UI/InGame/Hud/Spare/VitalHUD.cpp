#include "Script/UI/InGame/Hud/Spare/VitalHUD.h"

#include "engine/scene/SceneObject.h"

void VitalHUD::Create() {
    constexpr float OverHead = 2;  // metres
    if (SceneObject* child = Float("Bar", OverHead, 0))
        child->Below("Fill")->place.SetLocalScale({Clamp01(m_fVitalGage), 1, 1});
}

DESCRIBE(VitalHUD)
