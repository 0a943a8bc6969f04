#include "Script/UI/Widgets/Spare/KXUITweenSpriteSize.h"

#include "engine/scene/Component.h"
#include "engine/ui/Sprite.h"

void KXUITweenSpriteSize::Begin(bool inverted) {
    m_bInverse = inverted;
    m_bStart = true;
    m_dStartTime = Time().FrameNow();
}
void KXUITweenSpriteSize::StartDelayedInverseTweenSize(float delay) {
    After(delay, ::Call<&KXUITweenSpriteSize::StartInverseTweenSize>(this));
}
void KXUITweenSpriteSize::OnFrame() {
    if (!m_bStart || !m_spriteTarget) return;
    const auto passed = static_cast<float>(Time().FrameNow() - m_dStartTime);
    const float part = m_fTime > 0 ? Clamp01(passed / m_fTime) : 1;
    m_bStart = part < 1;
    const bool changesWidth = m_eSizeDirection == eSizeDirection::Width;
    const float from = m_bInverse ? m_fSizeTo : m_fSizeFrom, to = m_bInverse ? m_fSizeFrom : m_fSizeTo;
    if (static_cast<int>(to) == (changesWidth ? m_spriteTarget->Width() : m_spriteTarget->Height())) {
        m_bStart = false;
        return;
    }
    const int size = static_cast<int>(Mix(from, to, part));
    changesWidth ? m_spriteTarget->SetWidth(size) : m_spriteTarget->SetHeight(size);
}

DESCRIBE(KXUITweenSpriteSize)
