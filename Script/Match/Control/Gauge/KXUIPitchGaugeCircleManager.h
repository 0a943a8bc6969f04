#pragma once
// The circle gauge: the control area shrinks while the button is held, and is wild once it is too small. The speed is
// left to chance.
#include "Script/Match/Control/Gauge/PitchGauge.h"

class KXUIPitchGaugeCircleManager : public PitchGauge {
public:
    static constexpr float Smallest = 0.2f;

    explicit KXUIPitchGaugeCircleManager(float seconds) : m_fRealMaxTime(seconds), m_fAccumTime(seconds) {}
    void SetReleasePitch(float tickPart = 0) override;
    void Tick(float seconds) override;
    float GetControllSize() const override { return Scale() * 2.4f; }

    float Scale() const;  // from 1 down to Smallest

private:
    float m_fRealMaxTime, m_fAccumTime;  // seconds in all, and left
};
