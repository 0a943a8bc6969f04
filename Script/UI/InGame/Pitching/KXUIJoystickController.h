#pragma once
// What the left thumb has while he pitches: the stick that aims, and the walk that he may give.
#include "engine/ui/Control.h"

class UIJoystick;

class KXUIJoystickController : public engine::Control {
public:
    Ref<UIJoystick> m_cUIJoystick;
    Ref<SceneObject> m_pButtonIntentionFourBall;
    FIELDS_AFTER(engine::Control, m_cUIJoystick, m_pButtonIntentionFourBall)
    METHODS(OnUIEventToIntentionFourBall)

    void OnStart() override;
    void OnFrame() override;
    void OnEventTouch(Vec2 drag);
    void OnUIEventToIntentionFourBall();
};
