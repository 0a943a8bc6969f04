#pragma once
// One icon of a flock. Its MoneyController launches it and moves it until it lands.
#include "Script/UI/Money/SO_MoveEffect.h"
#include "engine/ui/Control.h"

class MoneyEffect : public Control {
public:
    FIELDS_AFTER(Control)

    void Reset(SceneObject& target, const SO_MoveEffect& settings);  // hidden, and ready for its launch
    void EffectStart();
    void Stop();
    bool IsFlying() const { return m_bStart; }
    float FlightTime() const { return m_fAccumTime; }
    bool Fly(float speedRatio);  // one frame; true when the icon has landed in it

private:
    float Steer(float speedRatio);  // answers the distance that is left
    void Spin() const;

    Ref<SceneObject> m_goTarget;
    Vec3 m_vDirection, m_vStartPos;
    float m_fSpeed = 0, m_fHomming = 0, m_fRotateTime = 0, m_fAlphaLen = 2, m_targetScale = 1;
    float m_fAccumTime = 0, m_fRandomSpeed = 1;  // seconds in flight; the part of its speed while it drifts
    bool m_bRandomDirection = false, m_bSpread = false, m_bStart = false;
};
