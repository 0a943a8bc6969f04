#include "Script/Match/Engine/KXMovement.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXTimerKXT.h"

KXControlValue::KXControlValue(float fTime, bool bSteeperCuvers, EaseKind eMethod, Callback<> actionComplete) {
    SetInfo(fTime, bSteeperCuvers, eMethod, std::move(actionComplete));
}
void KXControlValue::SetInfo(float fTime, bool bSteeperCuvers, EaseKind eMethod, Callback<> actionComplete,
                             float fDelay) {
    m_actionComplete = std::move(actionComplete);
    m_fAccumTime = m_fFactor = 0;
    m_fDelay = fDelay;
    m_fTime = fTime;
    m_bSteeperCuvers = bSteeperCuvers;
    m_eMethod = eMethod;
}
void KXControlValue::Update() {
    float fDelta = Single::Timer()->deltaTime();
    m_fDelay -= fDelta;
    if (m_fDelay > 0) return;
    if (m_fAccumTime < m_fTime) {
        m_fAccumTime += fDelta;
        Sample(std::min(m_fAccumTime / m_fTime, 1.0f));
    } else {
        m_actionComplete();
    }
}

KXMovement::KXMovement(float fTime, float fTo, float fFrom, EaseKind eMethod, bool bSteeperCuvers,
                       Callback<> actionComplete, float fDelay) {
    Reset(fTime, fTo, fFrom, eMethod, bSteeperCuvers, std::move(actionComplete), fDelay);
}
void KXMovement::Reset(float fTime, float fTo, float fFrom, EaseKind eMethod, bool bSteeperCuvers,
                       Callback<> actionComplete, float fDelay) {
    SetInfo(fTime, bSteeperCuvers, eMethod, std::move(actionComplete), fDelay);
    m_fFrom = fFrom;
    m_fTo = m_fValue = fTo;
}
void KXMovement::Update() {
    KXControlValue::Update();
    m_fValue = Between(m_fFactor);
}
