/*
 * Counts down frame time and moves the object one step whenever the interval has run out.
 */
#include "Script/UI/Widgets/Spare/KXIntervalMoveAction.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXTimerKXT.h"

void KXIntervalMoveAction::OnStart() {
    Place().SetLocalPosition(m_StartPosition);
    m_fLocalSpeed = m_fSpeed;
}

void KXIntervalMoveAction::OnFrame() {
    m_fLocalSpeed -= Single::Timer()->deltaTime();
    if (m_fLocalSpeed > 0) return;
    m_fLocalSpeed = m_fSpeed;
    const Vec3 next = Place().LocalPosition() + m_IntervalVector;
    constexpr float Same = 1e-5f;
    // The start replaces the step that would land on the end, which must therefore lie a whole
    // number of steps away.
    Place().SetLocalPosition(Distance(next, m_EndPositon) < Same ? m_StartPosition : next);
}

DESCRIBE(KXIntervalMoveAction)
