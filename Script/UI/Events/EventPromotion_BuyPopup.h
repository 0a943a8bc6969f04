#pragma once
// Asks before a pack of event tokens is bought. It closes when the sale of tokens ends.
#include "Script/UI/Framework/BaseUI.h"

class MenuButton;
class OfferContents;
class TimerUI;
namespace engine {
class Label;
class Sprite;
}  // namespace engine
namespace PacketData {
struct pd_ShopItemInfo;
}

class EventPromotion_BuyPopup : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/Event/Event_BuyPopup", .UIType = eUIType::Modeless, .depthGroup = 1, .IsCheckBackKey = true};

    void Set(const PacketData::pd_ShopItemInfo& item, Callback<> onBuy);
    void OnClick_Buy();

    Ref<Sprite> Sprite_Item;
    Ref<Label> m_title;
    Ref<OfferContents> m_contents;
    Ref<TimerUI> m_ends;
    Ref<MenuButton> m_buy;
    FIELDS_AFTER(BaseUI, Sprite_Item, m_title, m_contents, m_ends, m_buy)
    METHODS(OnClick_Buy)

private:
    void OnTimeOver();

    Callback<> OnBuy;
};
