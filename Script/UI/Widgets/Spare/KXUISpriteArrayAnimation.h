#pragma once
// Shows its objects one after the other, then hides them all and begins again.
#include "engine/ui/Control.h"

class KXUISpriteArrayAnimation : public engine::Control {
public:
    std::vector<Ref<SceneObject>> m_arrAnimationList;
    float m_fAnimationTime = 1;  // of one round; 0 or less shows nothing
    FIELDS_AFTER(engine::Control, m_arrAnimationList, m_fAnimationTime)

    void Reset();
    void ActivateAll(bool active);
    void OnEnable() override { Reset(); }
    void OnDisable() override { StopRoutines(); }

private:
    Routine<> StartAnimation();
};
