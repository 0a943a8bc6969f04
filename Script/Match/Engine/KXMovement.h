#pragma once
// Values that move over time along a curve. The move runs from "to" towards "from": callers pass their start as fTo.
#include "Script/Game.h"
#include "engine/anim/Curve.h"

class KXControlValue {
public:
    float m_fDelay = 0, m_fTime = 0, m_fAccumTime = 0, m_fFactor = 0;  // seconds of game time; the eased part, 0 to 1
    bool m_bSteeperCuvers = true;
    EaseKind m_eMethod = EaseKind::Linear;
    Callback<> m_actionComplete;  // at every update after the end

    KXControlValue() = default;
    KXControlValue(float fTime, bool bSteeperCuvers, EaseKind eMethod, Callback<> actionComplete = {});
    virtual ~KXControlValue() = default;
    void SetInfo(float fTime, bool bSteeperCuvers, EaseKind eMethod, Callback<> actionComplete, float fDelay = 0);
    virtual void Update();
    void Sample(float fFactor) { m_fFactor = Eased(fFactor); }
    float Eased(float fFactor) const { return Ease(m_eMethod, fFactor, m_bSteeperCuvers); }
};

class KXMovement : public KXControlValue {
public:
    float m_fTo = 0, m_fFrom = 0, m_fValue = 0;

    KXMovement() = default;
    KXMovement(float fTime, float fTo, float fFrom, EaseKind eMethod, bool bSteeperCuvers = true,
               Callback<> actionComplete = {}, float fDelay = 0);
    void Reset(float fTime, float fTo, float fFrom, EaseKind eMethod, bool bSteeperCuvers = true,
               Callback<> actionComplete = {}, float fDelay = 0);
    void Update() override;
    float GetValue() const { return m_fValue; }
    float GetValue(float fRatio) const { return Between(Eased(fRatio)); }

private:
    float Between(float fFactor) const { return m_fTo * (1 - fFactor) + fFactor * m_fFrom; }
};
