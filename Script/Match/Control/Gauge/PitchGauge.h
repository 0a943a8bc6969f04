#pragma once
// A gauge turns the pitcher's press and release into the speed and the control of a pitch, each from 0 to 1. A control
// of 0 is a wild pitch. Gauges run on the match's ticks, serve one pitch and give each result once.
#include "Script/Game.h"

class KXPlayerInfo;

NAMED_ENUM(ePitchGauge, Classic = 0, Simple, Circle, CircleSpeed)

class PitchGauge {
public:
    static constexpr float UsualControlSize = 0.6f;
    static constexpr float Reach = 0.23f;  // metres that a pitch misses by, at size 1
    static std::unique_ptr<PitchGauge> Make(ePitchGauge type, const KXPlayerInfo& pitcher);
    virtual ~PitchGauge() = default;

    // Starts the gauge. The press that chose the pitch is its first press.
    void SetGaugeInfo(Callback<float> onSpeed, Callback<float> onControl);
    // tickPart: where between two ticks the touch was made.
    virtual void SetPressPitch(float /*tickPart*/ = 0) {}
    virtual void SetReleasePitch(float tickPart = 0) = 0;
    virtual void Tick(float seconds) = 0;

    bool IsRunning() const { return !m_control; }
    std::optional<float> Speed() const { return m_speed; }
    std::optional<float> Control() const { return m_control; }
    virtual float GetGaugeMoveTime() const { return 0; }  // seconds that the wind-up must leave to the gauge
    virtual float GetControllSize() const { return UsualControlSize; }  // scales how far the pitch misses its aim

protected:
    void SendEventToSpeed(float speed);
    void SendEventToControl(float control);

private:
    Callback<float> m_onSpeed, m_onControl;
    std::optional<float> m_speed, m_control;
};
