#include "Script/Match/Control/Gauge/KXUIPitchGaugeCircleManager.h"

#include "Script/Framework/KXMath.h"
#include "Script/Framework/KXUtil.h"

float KXUIPitchGaugeCircleManager::Scale() const {
    return std::max(KXMath::Divide(m_fAccumTime, m_fRealMaxTime), Smallest);
}
void KXUIPitchGaugeCircleManager::Tick(float seconds) {
    m_fAccumTime -= seconds;
    if (Scale() <= Smallest) SetReleasePitch();
}
void KXUIPitchGaugeCircleManager::SetReleasePitch(float) {
    if (!IsRunning()) return;
    SendEventToSpeed(KXUtil::RandomRange(0.1f, 1.0f));
    SendEventToControl(Scale() <= Smallest ? 0.0f : 1.0f);
}
