#include "Script/UI/Widgets/Spare/KXFillAmountAction.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "engine/scene/Component.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

void KXFillAmountAction::StartAction(float fAmount, float fBaseAmout, int iLoop, float fDuration, float fDelay) {
    m_fFillAmount = fAmount;
    m_fBaseAmout = fBaseAmout;
    m_iLoop = iLoop;
    m_fTime = fDuration;
    m_fDelay = fDelay;
    m_fAccumTime = 0;
    m_bStart = true;
    Show(fBaseAmout);
}
void KXFillAmountAction::OnFrame() {
    if (!m_bStart) return;
    m_fDelay -= Single::Timer()->deltaTime();
    if (m_fDelay > 0) return;
    m_fAccumTime += Single::Timer()->deltaTime();
    float fPart = m_fTime > 0 ? m_fAccumTime / m_fTime : 1;
    if (fPart >= 1) {
        fPart = 1;
        m_bStart = --m_iLoop >= 0;
        if (m_bStart) {
            fPart = m_fAccumTime = m_fBaseAmout = 0;
            if (m_OnFullAmout) m_OnFullAmout();
        }
        if (m_actionOneFullAmount) m_actionOneFullAmount();
    }
    Show(Mix(m_fBaseAmout, m_iLoop > 0 ? 1 : m_fFillAmount, fPart));
}
void KXFillAmountAction::Show(float fFill) {
    if (m_Sprite) m_Sprite->fill = fFill;
    if (m_Label) m_Label->SetText(Format("{0}%", static_cast<int>(std::floor(fFill * 100))));
}

DESCRIBE(KXFillAmountAction)
