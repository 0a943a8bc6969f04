#include "Script/Match/Engine/KXMovement.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXTimerKXT.h"

KXControlValue::KXControlValue(float time, bool isSteeper, EaseKind method, Callback<> actionComplete) {
    SetInfo(time, isSteeper, method, std::move(actionComplete));
}
void KXControlValue::SetInfo(float time, bool isSteeper, EaseKind method, Callback<> actionComplete, float delay) {
    m_actionComplete = std::move(actionComplete);
    m_fAccumTime = m_fFactor = 0;
    m_fDelay = delay;
    m_fTime = time;
    m_bSteeperCuvers = isSteeper;
    m_eMethod = method;
}
void KXControlValue::Update() {
    float delta = Single::Timer()->deltaTime();
    m_fDelay -= delta;
    if (m_fDelay > 0) return;
    if (m_fAccumTime < m_fTime) {
        m_fAccumTime += delta;
        Sample(std::min(m_fAccumTime / m_fTime, 1.0f));
    } else {
        m_actionComplete();
    }
}

KXMovement::KXMovement(float time, float to, float from, EaseKind method, bool isSteeper, Callback<> actionComplete,
                       float delay) {
    Reset(time, to, from, method, isSteeper, std::move(actionComplete), delay);
}
void KXMovement::Reset(float time, float to, float from, EaseKind method, bool isSteeper, Callback<> actionComplete,
                       float delay) {
    SetInfo(time, isSteeper, method, std::move(actionComplete), delay);
    m_fFrom = from;
    m_fTo = m_fValue = to;
}
void KXMovement::Update() {
    KXControlValue::Update();
    m_fValue = Between(m_fFactor);
}
