#pragma once
// Animates the width or the height of a sprite. Screens that are free to choose use engine/ui/Tween.h.
#include "engine/ui/Control.h"

namespace engine {
class Sprite;
}

NAMED_ENUM(eSizeDirection, Width = 0, Height)

class KXUITweenSpriteSize : public engine::Control {
public:
    Ref<engine::Sprite> m_spriteTarget;
    eSizeDirection m_eSizeDirection = eSizeDirection::Width;
    float m_fSizeFrom = 0, m_fSizeTo = 0, m_fTime = 0;
    FIELDS_AFTER(engine::Control, m_spriteTarget, m_eSizeDirection, m_fSizeFrom, m_fSizeTo, m_fTime)
    METHODS(StartTweenSize, StartInverseTweenSize)

    void StartTweenSize() { Begin(false); }
    void StartInverseTweenSize() { Begin(true); }
    void StartDelayedInverseTweenSize(float delay);
    void OnFrame() override;

private:
    void Begin(bool inverted);
    bool m_bStart = false, m_bInverse = false;
    double m_dStartTime = 0;
};
