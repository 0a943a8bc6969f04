#pragma once
// Blinks a target object.
#include "engine/ui/Control.h"

class BlinkObject : public engine::Control {
public:
    Ref<SceneObject> m_Target;
    float m_DelayStart = 0, m_EnableDuration = 0, m_DisableDuration = 0;  // seconds
    FIELDS_AFTER(engine::Control, m_Target, m_DelayStart, m_EnableDuration, m_DisableDuration)

    void OnEnable() override;

private:
    Routine<> Blink();
};
