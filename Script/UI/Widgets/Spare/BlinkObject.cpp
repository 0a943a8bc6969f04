#include "Script/UI/Widgets/Spare/BlinkObject.h"

#include "engine/scene/Component.h"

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

DESCRIBE(BlinkObject)
