#pragma once
// Keeps a flat shadow just above the ground, however its parent moves and turns.
#include "Script/Game.h"

class ShowdowPlane : public Component {
public:
    void OnLate() override;

    Ref<SceneObject> m_trParent;  // without it the plane stays as it is
    Vec3 vRotate{90, 0, 0};       // degrees
    FIELDS(m_trParent, vRotate)
};
