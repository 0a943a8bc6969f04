#include "Script/Match/Control/Gauge/KXUIPitchGaugeCircleSpeedManager.h"

void KXUIPitchGaugeCircleSpeedManager::Tick(float seconds) {
    m_held += seconds;
    if (m_held >= m_secondsToFull) SetReleasePitch();
}
void KXUIPitchGaugeCircleSpeedManager::SetReleasePitch(float) {
    SendEventToSpeed(0.9f);
    SendEventToControl(1);
}
