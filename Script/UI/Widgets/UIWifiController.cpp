#include "Script/UI/Widgets/UIWifiController.h"

#include "engine/scene/Component.h"
#include "engine/ui/Tween.h"

void UIWifiController::SetState(float fPing) {
    SetState(fPing < 0.05f ? Best : fPing < 0.15f ? Good : fPing < 0.3f ? NotGood : Bad);
}
void UIWifiController::SetState(eState eValue) {
    const State* arrBar[] = {&m_Best, &m_Good, &m_NotGood, &m_Bad};
    const Color color = (eValue >= Best && eValue < Count ? arrBar[eValue] : &m_Best)->m_Color;
    for (int i = Bad; i >= Best; --i) {
        Sprite* pBar = arrBar[i]->m_Sprite;
        if (!pBar) continue;
        pBar->Object().SetActive(i >= eValue);
        pBar->color = color;
    }
    auto* pBlink = m_Bad.m_Sprite ? m_Bad.m_Sprite->Object().Get<TweenAlpha>() : nullptr;
    if (!pBlink) return;
    pBlink->SetEnabled(eValue == Bad);
    if (eValue == Bad) pBlink->PlayForward();
}

DESCRIBE(UIWifiController::State)
DESCRIBE(UIWifiController)
