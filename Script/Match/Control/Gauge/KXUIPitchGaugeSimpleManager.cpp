#include "Script/Match/Control/Gauge/KXUIPitchGaugeSimpleManager.h"

void KXUIPitchGaugeSimpleManager::Tick(float seconds) {
    m_fAccumTime += seconds;
    if (Bar() >= Length) SetReleasePitch();
}
void KXUIPitchGaugeSimpleManager::SetReleasePitch(float) {
    constexpr float TopOfScale = 0.9f, WildSpeed = 0.1f;
    const bool wild = Bar() >= FullSpeedTo();
    SendEventToSpeed(wild ? WildSpeed : Bar() <= FullSpeedFrom ? Bar() / FullSpeedFrom * TopOfScale : 1);
    SendEventToControl(wild ? 0.0f : 1.0f);
}
