#include "Script/UI/Events/EventPromotion_GuidePopup.h"

#include "Script/UI/Events/EventFacts.h"
#include "Script/UI/Kit/Spotlight.h"
#include "engine/ui/Button.h"

void EventPromotion_GuidePopup::Set(const SceneObject& target, Button& button) {
    EventButton = &button;
    button.onClick.Add(Call<&EventPromotion_GuidePopup::OnClick_Exit>(this));
    m_spotlight->PointAt(&target);
    EventFacts::UsePromotionAtlas(Object());
}

Routine<> EventPromotion_GuidePopup::Set_Coroutine(const SceneObject& target, Button& button) {
    Set(target, button);
    return WaitClose();
}

void EventPromotion_GuidePopup::OutFocus(bool isHide) {
    if (EventButton) EventButton->onClick.Remove(Call<&EventPromotion_GuidePopup::OnClick_Exit>(this));
    EventButton = nullptr;
    BaseUI::OutFocus(isHide);
}

DESCRIBE(EventPromotion_GuidePopup)
