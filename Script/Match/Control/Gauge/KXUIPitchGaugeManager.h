#pragma once
// The classic gauge: a needle runs up a bar and down again. The release on its way up sets the speed, and a second
// press on its way down sets the control by how near the needle is to the perfect point.
#include "Script/Match/Control/Gauge/PitchGauge.h"

class KXUIPitchGaugeManager : public PitchGauge {
public:
    enum class eGaugeState { None, Up, Down, End };
    static constexpr float Length = 420;  // of the bar, in units of the screen
    static constexpr float PerfectPoint = 0.25f;

    explicit KXUIPitchGaugeManager(float health);
    void SetPressPitch(float tickPart = 0) override;
    void SetReleasePitch(float tickPart = 0) override { m_released = Needle(tickPart); }
    void Tick(float seconds) override;
    float GetGaugeMoveTime() const override;

    float Needle(float tickPart) const;  // 0 to 1, moved on by a part of the next tick
    float Power(float tickPart) const { return Speed().value_or(Needle(tickPart)); }
    int WindowWidth() const { return m_windowWidth; }  // units around the perfect point
    bool IsLowHealth() const { return m_isLowHealth; }

private:
    static float StepAt(float value, float seconds);
    void UpdateToMoveUp(float seconds);
    void UpdateToMoveDown(float seconds);
    void TakeControl();

    eGaugeState m_eGaugeState = eGaugeState::Up;
    float m_fSliderToControl = 0;
    std::optional<float> m_released;  // where the needle stood; waits for the next tick
    int m_windowWidth = 0;
    bool m_isLowHealth = false;
};
