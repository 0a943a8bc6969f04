#pragma once
// Cancels a target's rotation: below the target, its object stays upright while the target turns.
#include "engine/ui/Control.h"

class KXUITweenInverseRotate : public Control {
public:
    Ref<SceneObject> m_trTarget;
    FIELDS_AFTER(Control, m_trTarget)

    void OnLate() override;
};
