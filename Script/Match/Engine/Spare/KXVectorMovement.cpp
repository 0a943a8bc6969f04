#include "Script/Match/Engine/Spare/KXVectorMovement.h"

void KXVectorMovement::Reset(float time, Vec3 to, Vec3 from, EaseKind method, bool isSteeper) {
    SetInfo(time, isSteeper, method, {});
    m_vFrom = from;
    m_vTo = m_vValue = to;
}
void KXVectorMovement::Update() {
    KXControlValue::Update();
    m_vValue = m_vTo * (1 - m_fFactor) + m_vFrom * m_fFactor;
}
