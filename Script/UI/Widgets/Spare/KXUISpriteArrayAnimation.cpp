#include "Script/UI/Widgets/Spare/KXUISpriteArrayAnimation.h"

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

DESCRIBE(KXUISpriteArrayAnimation)
