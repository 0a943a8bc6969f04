#include "Script/UI/Widgets/Spare/RotateObject.h"

#include "engine/scene/Component.h"

void RotateObject::OnCreate() {
    if (tf_Object) mInitRotaiton = tf_Object->place.LocalRotation();
}
void RotateObject::OnEnable() {
    if (tf_Object && m_ResetEnable) tf_Object->place.SetLocalRotation(mInitRotaiton);
}
void RotateObject::TouchDrag(Vec2 way) {
    if (tf_Object) tf_Object->place.SetLocalEuler({0, tf_Object->place.LocalEuler().y - way.x, 0});
}

DESCRIBE(RotateObject)
