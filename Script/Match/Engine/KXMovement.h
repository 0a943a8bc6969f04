#pragma once
// Values that move over time along a curve. The move runs from `to` towards `from`: callers pass their start as `to`.
#include "Script/Game.h"
#include "engine/anim/Curve.h"

class KXControlValue {
public:
    float m_fDelay = 0, m_fTime = 0, m_fAccumTime = 0, m_fFactor = 0;  // seconds of game time; the eased part, 0 to 1
    bool m_bSteeperCuvers = true;
    EaseKind m_eMethod = EaseKind::Linear;
    Callback<> m_actionComplete;  // at every update after the end

    KXControlValue() = default;
    KXControlValue(float time, bool isSteeper, EaseKind method, Callback<> actionComplete = {});
    virtual ~KXControlValue() = default;
    void SetInfo(float time, bool isSteeper, EaseKind method, Callback<> actionComplete, float delay = 0);
    virtual void Update();
    void Sample(float factor) { m_fFactor = Eased(factor); }
    float Eased(float factor) const { return Ease(m_eMethod, factor, m_bSteeperCuvers); }
};

class KXMovement : public KXControlValue {
public:
    float m_fTo = 0, m_fFrom = 0, m_fValue = 0;

    KXMovement() = default;
    KXMovement(float time, float to, float from, EaseKind method, bool isSteeper = true, Callback<> actionComplete = {},
               float delay = 0);
    void Reset(float time, float to, float from, EaseKind method, bool isSteeper = true, Callback<> actionComplete = {},
               float delay = 0);
    void Update() override;
    float GetValue() const { return m_fValue; }
    float GetValue(float ratio) const { return Between(Eased(ratio)); }

private:
    float Between(float factor) const { return m_fTo * (1 - factor) + factor * m_fFrom; }
};
