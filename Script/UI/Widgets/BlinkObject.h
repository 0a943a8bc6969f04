#pragma once
// Objects that come and go in turn.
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

// Shows one after the other, then none, and begins again.
class KXUISpriteArrayAnimation : public engine::Control {
public:
    std::vector<Ref<SceneObject>> m_arrAnimationList;
    float m_fAnimationTime = 1;  // of one round; 0 or less shows nothing
    FIELDS_AFTER(engine::Control, m_arrAnimationList, m_fAnimationTime)

    void Reset();
    void ActivateAll(bool bActive);
    void OnEnable() override { Reset(); }

private:
    Routine<> StartAnimation();
};
