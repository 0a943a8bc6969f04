#include "Script/UI/Events/EventPromotion_Selector.h"

#include "Script/ClientGameData/EventPromotion.h"
#include "Script/UI/Events/EventFacts.h"
#include "Script/UI/Events/EventPromotionUI.h"
#include "Script/UI/Framework/BackKeyManager.h"

void EventPromotion_Selector::Focus(bool isNew) {
    constexpr std::string_view Path = "UI/Prefab/Event/{0}";
    BaseUI::Focus(isNew);
    if (!EventFacts::Promotion().IsActive()) {  // it has ended while another screen covered this one
        EventPromotionUI::TellEventEnded();
        return Hide();
    }
    if (isNew) BackKeyManager::Instance()->Add_BackKeyAction(Call<&EventPromotion_Selector::OnBackKey>(this));
    const std::string name = "EventPromotion_" + EventFacts::Promotion().Info->EventName;
    if (!UI || UI->Object().name != name) UI = LoadView<EventPromotionUI>(Format(Path, name));
    if (!UI) return Hide();
    UI->Object().name = name;
    UI->Show(Call<&EventPromotion_Selector::Hide>(this));
    UI->PlayBGM();
}

void EventPromotion_Selector::OutFocus(bool isHide) {
    if (isHide) BackKeyManager::Del_BackKeyActionOf(this);
    if (UI) UI->StopBGM();
    BaseUI::OutFocus(isHide);
}

void EventPromotion_Selector::ShowBuy() {
    if (UI) UI->DefaultToggle = EventPromotionUI::eToggle::Buy;
}

bool EventPromotion_Selector::IsFullScreenSkill() const { return UI && UI->IsFullScreenSkill(); }

void EventPromotion_Selector::OnBackKey() { UI->OnClick_Back(); }

DESCRIBE(EventPromotion_Selector)
