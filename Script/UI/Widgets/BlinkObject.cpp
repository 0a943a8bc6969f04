#include "Script/UI/Widgets/BlinkObject.h"

#include "engine/scene/Component.h"

DESCRIBE(BlinkObject)
DESCRIBE(KXUISpriteArrayAnimation)

void BlinkObject::OnEnable() {
    StopRoutines();
    Start(Blink());
}
Routine<> BlinkObject::Blink() {
    if (m_Target) m_Target->SetActive(false);
    co_await Seconds(static_cast<double>(m_DelayStart));
    while (m_Target) {
        m_Target->SetActive(!m_Target->ActiveSelf());
        co_await Seconds(static_cast<double>(m_Target->ActiveSelf() ? m_EnableDuration : m_DisableDuration));
    }
}

void KXUISpriteArrayAnimation::ActivateAll(bool bActive) {
    for (const auto& pObject : m_arrAnimationList)
        if (pObject) pObject->SetActive(bActive);
}
void KXUISpriteArrayAnimation::Reset() {
    StopRoutines();
    ActivateAll(false);
    if (!m_arrAnimationList.empty() && m_fAnimationTime > 0) Start(StartAnimation());
}
Routine<> KXUISpriteArrayAnimation::StartAnimation() {
    const double dTerm = static_cast<double>(m_fAnimationTime) / static_cast<double>(m_arrAnimationList.size() + 1);
    for (;;) {
        for (size_t i = 0; i < m_arrAnimationList.size(); ++i) {
            co_await Seconds(dTerm);
            if (m_arrAnimationList[i]) m_arrAnimationList[i]->SetActive(true);
        }
        co_await Seconds(dTerm);
        ActivateAll(false);
    }
}
