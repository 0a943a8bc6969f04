/*
 * One endless routine shows the objects in turn; Reset stops the old routine first, so two never
 * run together, and starts none for a time of 0, which would leave no waits.
 */
#include "Script/UI/Widgets/Spare/KXUISpriteArrayAnimation.h"

void KXUISpriteArrayAnimation::ActivateAll(bool active) {
    for (const auto& object : m_arrAnimationList)
        if (object) object->SetActive(active);
}
void KXUISpriteArrayAnimation::Reset() {
    StopRoutines();
    ActivateAll(false);
    if (!m_arrAnimationList.empty() && m_fAnimationTime > 0) Start(StartAnimation());
}
Routine<> KXUISpriteArrayAnimation::StartAnimation() {
    // The extra interval keeps the full row visible: three objects in 1 second appear at 0.25, 0.5
    // and 0.75 and vanish at 1.
    const double interval = static_cast<double>(m_fAnimationTime) / static_cast<double>(m_arrAnimationList.size() + 1);
    for (;;) {
        for (size_t i = 0; i < m_arrAnimationList.size(); ++i) {
            co_await Seconds(interval);
            if (m_arrAnimationList[i]) m_arrAnimationList[i]->SetActive(true);
        }
        co_await Seconds(interval);
        ActivateAll(false);
    }
}

DESCRIBE(KXUISpriteArrayAnimation)
