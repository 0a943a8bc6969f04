#pragma once
// The simple gauge: while the button is held a bar crosses a speed scale and then the full-speed area. A release behind
// that area is a wild pitch.
#include "Script/Match/Control/Gauge/PitchGauge.h"

class KXUIPitchGaugeSimpleManager : public PitchGauge {
public:
    static constexpr float Length = 400, FullSpeedFrom = 280;  // units of the screen

    explicit KXUIPitchGaugeSimpleManager(float health) : m_areaWidth(ToInt(health * 0.01f * 40 + 20)) {}
    void SetReleasePitch(float tickPart = 0) override;
    void Tick(float seconds) override;

    float Bar() const { return std::min(m_fAccumTime / m_fMaxTime, 1.0f) * Length; }
    float FullSpeedTo() const { return FullSpeedFrom + static_cast<float>(m_areaWidth); }

private:
    float m_fMaxTime = 1, m_fAccumTime = 0;  // seconds
    int m_areaWidth;
};
