#include "Script/Match/Control/Gauge/PitchGauge.h"

#include "Script/Match/Control/Gauge/KXUIPitchGaugeCircleManager.h"
#include "Script/Match/Control/Gauge/KXUIPitchGaugeCircleSpeedManager.h"
#include "Script/Match/Control/Gauge/KXUIPitchGaugeManager.h"
#include "Script/Match/Control/Gauge/KXUIPitchGaugeSimpleManager.h"
#include "Script/Match/Players/KXPlayerInfo.h"

std::unique_ptr<PitchGauge> PitchGauge::Make(ePitchGauge type, const KXPlayerInfo& pitcher) {
    switch (type) {
    case ePitchGauge::Classic: return std::make_unique<KXUIPitchGaugeManager>(pitcher.Health);
    case ePitchGauge::Simple: return std::make_unique<KXUIPitchGaugeSimpleManager>(pitcher.Health);
    case ePitchGauge::Circle: return std::make_unique<KXUIPitchGaugeCircleManager>(pitcher.GetStatToControl());
    default: return std::make_unique<KXUIPitchGaugeCircleSpeedManager>(pitcher.GetStatToControl());
    }
}

void PitchGauge::SetGaugeInfo(Callback<float> onSpeed, Callback<float> onControl) {
    m_onSpeed = std::move(onSpeed);
    m_onControl = std::move(onControl);
}
void PitchGauge::SendEventToSpeed(float speed) {
    if (m_speed) return;
    m_speed = speed;
    m_onSpeed(speed);
}
void PitchGauge::SendEventToControl(float control) {
    if (m_control) return;
    m_control = control;
    m_onControl(control);
}
