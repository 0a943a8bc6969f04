#include "Script/UI/Widgets/Spare/KXUITweenSpriteSize.h"

#include "engine/scene/Component.h"
#include "engine/ui/Sprite.h"

void KXUITweenSpriteSize::Begin(bool bInverse) {
    m_bInverse = bInverse;
    m_bStart = true;
    m_dStartTime = Time().FrameNow();
}
void KXUITweenSpriteSize::StartDelayedInverseTweenSize(float fDelay) {
    After(fDelay, ::Call<&KXUITweenSpriteSize::StartInverseTweenSize>(this));
}
void KXUITweenSpriteSize::OnFrame() {
    if (!m_bStart || !m_spriteTarget) return;
    const auto fPassed = static_cast<float>(Time().FrameNow() - m_dStartTime);
    const float fPart = m_fTime > 0 ? Clamp01(fPassed / m_fTime) : 1;
    m_bStart = fPart < 1;
    const bool bWidth = m_eSizeDirection == eSizeDirection::Width;
    const float fFrom = m_bInverse ? m_fSizeTo : m_fSizeFrom, fTo = m_bInverse ? m_fSizeFrom : m_fSizeTo;
    if (static_cast<int>(fTo) == (bWidth ? m_spriteTarget->Width() : m_spriteTarget->Height())) {
        m_bStart = false;
        return;
    }
    const int iSize = static_cast<int>(Mix(fFrom, fTo, fPart));
    bWidth ? m_spriteTarget->SetWidth(iSize) : m_spriteTarget->SetHeight(iSize);
}

DESCRIBE(KXUITweenSpriteSize)
