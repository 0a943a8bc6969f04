#pragma once
// The screen of the event promotion. It holds the view that is named after the running event.
#include "Script/UI/Events/ViewHolder.h"

class EventPromotionUI;

class EventPromotion_Selector : public ViewHolder {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/Event/EventPromotion_Selector"};

    void ShowBuy();  // right after opening: it starts on the tokens' tab
    bool IsFullScreenSkill() const;

    void Focus(bool isNew) override;
    void OutFocus(bool isHide) override;

    Ref<EventPromotionUI> UI;
    FIELDS()

private:
    void OnBackKey();
};
