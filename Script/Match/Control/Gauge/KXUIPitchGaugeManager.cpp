#include "Script/Match/Control/Gauge/KXUIPitchGaugeManager.h"

#include "Script/Data/Rules/HardValueTable.h"
#include "Script/Framework/KXMath.h"
#include "Script/Framework/Single.h"

KXUIPitchGaugeManager::KXUIPitchGaugeManager(float health) {
    constexpr float MaxHealthWidth = 210, LowHealth = 0.3f;
    const HardValueTable& values = *Single::HardValue();
    const float ratio = KXMath::Divide(health, static_cast<float>(values.i_MaxPlayerHealth));
    m_windowWidth = ToInt(KXMath::Lerp(values.f_PC_MinRangeControllGauge * MaxHealthWidth,
                                       values.f_PC_MaxRangeControllGauge * MaxHealthWidth, ratio));
    m_isLowHealth = ratio <= LowHealth;
}

// The needle is fastest near 0 and slows down towards 1.
float KXUIPitchGaugeManager::StepAt(float value, float seconds) {
    const HardValueTable& values = *Single::HardValue();
    return (values.f_BaseGaugeSpeed + (1 - value) * (1 - value) * values.f_AddGaugeSpeed) * seconds;
}

void KXUIPitchGaugeManager::SetPressPitch(float tickPart) {
    if (m_eGaugeState != eGaugeState::Down) return;
    m_fSliderToControl = Needle(tickPart);  // where it is seen
    TakeControl();
}
void KXUIPitchGaugeManager::Tick(float seconds) {
    // A release before the needle has moved chooses no speed.
    const std::optional<float> released = std::exchange(m_released, std::nullopt);
    if (released && m_eGaugeState == eGaugeState::Up && m_fSliderToControl > 0) SendEventToSpeed(*released);
    if (m_eGaugeState == eGaugeState::Up) {
        UpdateToMoveUp(seconds);
    } else if (m_eGaugeState == eGaugeState::Down) {
        UpdateToMoveDown(seconds);
    }
}
void KXUIPitchGaugeManager::UpdateToMoveUp(float seconds) {
    m_fSliderToControl = Clamp01(m_fSliderToControl + StepAt(m_fSliderToControl, seconds));
    if (m_fSliderToControl < 1) return;
    m_eGaugeState = eGaugeState::Down;
    SendEventToSpeed(1);
}
void KXUIPitchGaugeManager::UpdateToMoveDown(float seconds) {
    m_fSliderToControl = Clamp01(m_fSliderToControl - StepAt(m_fSliderToControl, seconds));
    if (m_fSliderToControl <= 0) TakeControl();
}
void KXUIPitchGaugeManager::TakeControl() {
    constexpr float CountsAsPerfect = 0.8f;
    const float off = Abs(m_fSliderToControl - PerfectPoint) * Length, reach = static_cast<float>(m_windowWidth) / 2;
    const float control = off < reach ? 1 - off / reach : 0;
    if (control >= CountsAsPerfect) m_fSliderToControl = PerfectPoint;
    m_eGaugeState = eGaugeState::End;
    SendEventToControl(control >= CountsAsPerfect ? 1 : control);
}

float KXUIPitchGaugeManager::Needle(float tickPart) const {
    const float way = m_eGaugeState == eGaugeState::Up ? 1.0f : m_eGaugeState == eGaugeState::Down ? -1.0f : 0.0f;
    return Clamp01(m_fSliderToControl + way * StepAt(m_fSliderToControl, Clock::TickLength) * tickPart);
}
float KXUIPitchGaugeManager::GetGaugeMoveTime() const {
    constexpr float Longest = 10;  // seconds, should the balance file stop the needle
    KXUIPitchGaugeManager untouched(0);
    float seconds = 0;
    for (; untouched.IsRunning() && seconds < Longest; seconds += Clock::TickLength) untouched.Tick(Clock::TickLength);
    return seconds;
}
