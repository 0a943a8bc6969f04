#include "Script/UI/Widgets/RotateObject.h"

#include "Script/Framework/EncryptedPlayerPrefs.h"
#include "engine/scene/Component.h"

DESCRIBE(RotateObject)
DESCRIBE(KXUIMeDrag)

void RotateObject::OnCreate() {
    if (tf_Object) mInitRotaiton = tf_Object->place.LocalRotation();
}
void RotateObject::OnEnable() {
    if (tf_Object && m_ResetEnable) tf_Object->place.SetLocalRotation(mInitRotaiton);
}
void RotateObject::TouchDrag(Vec2 vUnits) {
    if (tf_Object) tf_Object->place.SetLocalEuler({0, tf_Object->place.LocalEuler().y - vUnits.x, 0});
}

void KXUIMeDrag::TouchDrag(Vec2 vUnits) {
    Vec3 vPlace = Place().LocalPosition() + Vec3{vUnits.x, vUnits.y, 0};
    if (m_Cliping)
        vPlace = {Clamp(vPlace.x, m_LeftTop.x, m_RightBottom.x), Clamp(vPlace.y, m_RightBottom.y, m_LeftTop.y), 0};
    Place().SetLocalPosition(vPlace);
}
void KXUIMeDrag::TouchDragEnd() {
    if (m_szSavePos == "None") return;
    EncryptedPlayerPrefs::SetFloat(m_szSavePos + "X", Place().LocalPosition().x);
    EncryptedPlayerPrefs::SetFloat(m_szSavePos + "Y", Place().LocalPosition().y);
}
