#pragma once
// The gauge that every pitch starts with: a ring fills while the button is held. It always ends well, so how the pitch
// flies is up to the pitcher's stats.
#include "Script/Match/Control/Gauge/PitchGauge.h"

class KXUIPitchGaugeCircleSpeedManager : public PitchGauge {
public:
    explicit KXUIPitchGaugeCircleSpeedManager(float seconds) : m_secondsToFull(seconds * FullAt) {}
    void SetReleasePitch(float tickPart = 0) override;
    void Tick(float seconds) override;

    float Fill() const { return IsRunning() && m_secondsToFull > 0 ? Clamp01(m_held / m_secondsToFull) : 1; }

private:
    static constexpr float FullAt = 0.875f;  // of the running time
    float m_secondsToFull, m_held = 0;
};
