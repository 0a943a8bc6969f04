#pragma once
// A place that moves over time along a curve.
#include "Script/Match/Engine/KXMovement.h"

class KXVectorMovement : public KXControlValue {
public:
    Vec3 m_vTo, m_vFrom, m_vValue;

    void Reset(float time, Vec3 to, Vec3 from, EaseKind method, bool isSteeper = true);
    void Update() override;
    Vec3 GetValue() const { return m_vValue; }
};
