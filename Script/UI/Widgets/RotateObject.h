#pragma once
// What the finger turns and moves.
#include "engine/ui/Touches.h"

class RotateObject : public engine::Control, public engine::Touchable {
public:
    Ref<SceneObject> tf_Object;
    bool m_ResetEnable = false;  // it stands as at first each time it shows
    FIELDS_AFTER(engine::Control, tf_Object, m_ResetEnable)

    void TouchDrag(Vec2 vUnits) override;
    void OnCreate() override;
    void OnEnable() override;

private:
    Quat mInitRotaiton;
};

// Moves its own object, within a rectangle when asked, and keeps the place.
class KXUIMeDrag : public engine::Control, public engine::Touchable {
public:
    bool m_Cliping = false;
    std::string m_szSavePos = "None";  // under which its place is kept; None: it isn't
    Vec2 m_LeftTop, m_RightBottom;
    FIELDS_AFTER(engine::Control, m_Cliping, m_szSavePos, m_LeftTop, m_RightBottom)

    void TouchDrag(Vec2 vUnits) override;
    void TouchDragEnd() override;
};
