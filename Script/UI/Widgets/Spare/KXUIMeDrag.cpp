/*
 * Adds each drag to the local position and stores x and y under two keys when the drag ends.
 */
#include "Script/UI/Widgets/Spare/KXUIMeDrag.h"

#include "Script/Framework/EncryptedPlayerPrefs.h"

void KXUIMeDrag::TouchDrag(Vec2 way) {
    Vec3 place = Place().LocalPosition() + Vec3{way.x, way.y, 0};
    // Y grows upwards, so the bottom is the lower bound; clipping also sets z to 0.
    if (m_Cliping)
        place = {Clamp(place.x, m_LeftTop.x, m_RightBottom.x), Clamp(place.y, m_RightBottom.y, m_LeftTop.y), 0};
    Place().SetLocalPosition(place);
}
void KXUIMeDrag::TouchDragEnd() {
    if (m_szSavePos == "None") return;
    EncryptedPlayerPrefs::SetFloat(m_szSavePos + "X", Place().LocalPosition().x);
    EncryptedPlayerPrefs::SetFloat(m_szSavePos + "Y", Place().LocalPosition().y);
}

DESCRIBE(KXUIMeDrag)
