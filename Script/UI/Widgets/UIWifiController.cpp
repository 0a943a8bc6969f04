#include "Script/UI/Widgets/UIWifiController.h"

#include "engine/scene/Component.h"
#include "engine/ui/Tween.h"

void UIWifiController::SetState(float ping) {
    SetState(ping < 0.05f ? Best : ping < 0.15f ? Good : ping < 0.3f ? NotGood : Bad);
}
void UIWifiController::SetState(eState state) {
    const State* bars[] = {&m_Best, &m_Good, &m_NotGood, &m_Bad};
    const Color color = (state >= Best && state < Count ? bars[state] : &m_Best)->m_Color;
    for (int i = Bad; i >= Best; --i) {
        Sprite* bar = bars[i]->m_Sprite;
        if (!bar) continue;
        bar->Object().SetActive(i >= state);
        bar->color = color;
    }
    auto* blink = m_Bad.m_Sprite ? m_Bad.m_Sprite->Object().Get<TweenAlpha>() : nullptr;
    if (!blink) return;
    blink->SetEnabled(state == Bad);
    if (state == Bad) blink->PlayForward();
}

DESCRIBE(UIWifiController::State)
DESCRIBE(UIWifiController)
