#pragma once
// Steps its object along a line at fixed intervals, and back to the start when it reaches the end.
#include "engine/ui/Control.h"

class KXIntervalMoveAction : public Control {
public:
    Vec3 m_IntervalVector, m_StartPosition, m_EndPositon;
    float m_fSpeed = 1;  // seconds between steps
    FIELDS_AFTER(Control, m_IntervalVector, m_StartPosition, m_EndPositon, m_fSpeed)

    void OnStart() override;
    void OnFrame() override;

private:
    float m_fLocalSpeed = 0;  // seconds until the next step
};
