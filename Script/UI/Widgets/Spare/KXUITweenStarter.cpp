#include "Script/UI/Widgets/Spare/KXUITweenStarter.h"

#include "engine/scene/Component.h"

void KXUITweenStarter::StartTween() {
    const auto StartAll = [](const auto& listTween) {
        for (const auto& pTween : listTween) {
            if (!pTween) continue;
            pTween->Reset();
            pTween->PlayForward();
        }
    };
    StartAll(m_pTweenAlpha);
    StartAll(m_pTweenPosition);
    StartAll(m_pTweenScale);
}

DESCRIBE(KXUITweenStarter)
