#pragma once
// Keeps its object on another one, such as a ring on the chosen row. Without a target nothing of it is drawn.
#include "engine/ui/Control.h"

class KXUIInGameToTraceTarget : public engine::Control {
public:
    Ref<SceneObject> m_pTarget;
    FIELDS_AFTER(engine::Control)

    void OnLate() override;
};
