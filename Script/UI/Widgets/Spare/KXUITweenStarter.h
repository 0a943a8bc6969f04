#pragma once
// Starts tweens together, each time its object shows or when asked.
#include "engine/ui/Tween.h"

class KXUITweenStarter : public engine::Control {
public:
    std::vector<Ref<engine::TweenAlpha>> m_pTweenAlpha;
    std::vector<Ref<engine::TweenPosition>> m_pTweenPosition;
    std::vector<Ref<engine::TweenScale>> m_pTweenScale;
    bool m_bIsEnbaleStart = true;
    FIELDS_AFTER(engine::Control, m_pTweenAlpha, m_pTweenPosition, m_pTweenScale, m_bIsEnbaleStart)
    METHODS(StartTween)

    void StartTween();
    void OnEnable() override {
        if (m_bIsEnbaleStart) StartTween();
    }
};
