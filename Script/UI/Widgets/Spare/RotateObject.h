#pragma once
// Turns a model about its vertical axis as the player drags.
#include "engine/ui/Touches.h"

class RotateObject : public engine::Control, public engine::Touchable {
public:
    Ref<SceneObject> tf_Object;
    bool m_ResetEnable = false;  // it stands as at first each time it shows
    FIELDS_AFTER(engine::Control, tf_Object, m_ResetEnable)

    void TouchDrag(Vec2 way) override;
    void OnCreate() override;
    void OnEnable() override;

private:
    Quat mInitRotaiton;
};
