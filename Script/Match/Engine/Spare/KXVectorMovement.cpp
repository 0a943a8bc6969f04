#include "Script/Match/Engine/Spare/KXVectorMovement.h"

void KXVectorMovement::Reset(float fTime, Vec3 vTo, Vec3 vFrom, EaseKind eMethod, bool bSteeperCuvers) {
    SetInfo(fTime, bSteeperCuvers, eMethod, {});
    m_vFrom = vFrom;
    m_vTo = m_vValue = vTo;
}
void KXVectorMovement::Update() {
    KXControlValue::Update();
    m_vValue = m_vTo * (1 - m_fFactor) + m_vFrom * m_fFactor;
}
