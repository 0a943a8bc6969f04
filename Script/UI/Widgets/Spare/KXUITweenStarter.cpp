#include "Script/UI/Widgets/Spare/KXUITweenStarter.h"

#include "engine/scene/Component.h"

void KXUITweenStarter::StartTween() {
    const auto StartAll = [](const auto& tweens) {
        for (const auto& tween : tweens) {
            if (!tween) continue;
            tween->Reset();
            tween->PlayForward();
        }
    };
    StartAll(m_pTweenAlpha);
    StartAll(m_pTweenPosition);
    StartAll(m_pTweenScale);
}

DESCRIBE(KXUITweenStarter)
