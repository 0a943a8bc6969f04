#include "Script/UI/Widgets/Spare/KXUIMeDrag.h"

#include "Script/Framework/EncryptedPlayerPrefs.h"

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

DESCRIBE(KXUIMeDrag)
