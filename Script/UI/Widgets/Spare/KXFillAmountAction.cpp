/*
 * Keeps one fill running from a base share to a target. StartAction stores the run and shows its
 * base; OnFrame first uses up the delay, then adds frame time and passes the mixed share to Show,
 * which writes sprite and label.
 */
#include "Script/UI/Widgets/Spare/KXFillAmountAction.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "engine/scene/Component.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

void KXFillAmountAction::StartAction(float amount, float baseAmount, int loop, float duration, float delay) {
    m_fFillAmount = amount;
    m_fBaseAmout = baseAmount;
    m_iLoop = loop;
    m_fTime = duration;
    m_fDelay = delay;
    m_fAccumTime = 0;
    m_bStart = true;
    Show(baseAmount);
}
void KXFillAmountAction::OnFrame() {
    if (!m_bStart) return;
    m_fDelay -= Single::Timer()->deltaTime();
    if (m_fDelay > 0) return;
    m_fAccumTime += Single::Timer()->deltaTime();
    float part = m_fTime > 0 ? m_fAccumTime / m_fTime : 1;
    if (part >= 1) {
        part = 1;
        // `loop` counts the full passes before the last one. With loop 1 and amount 0.4 it fills
        // to 1, restarts from 0, then fills to 0.4 and stops.
        m_bStart = --m_iLoop >= 0;
        if (m_bStart) {
            part = m_fAccumTime = m_fBaseAmout = 0;
            if (m_OnFullAmout) m_OnFullAmout();
        }
        if (m_actionOneFullAmount) m_actionOneFullAmount();
    }
    Show(Mix(m_fBaseAmout, m_iLoop > 0 ? 1 : m_fFillAmount, part));
}
void KXFillAmountAction::Show(float fill) {
    if (m_Sprite) m_Sprite->fill = fill;
    if (m_Label) m_Label->SetText(Format("{0}%", static_cast<int>(std::floor(fill * 100))));
}

DESCRIBE(KXFillAmountAction)
