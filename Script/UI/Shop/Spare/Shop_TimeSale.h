#pragma once
// A card for the timed sale of a shop category. It destroys itself when the sale ends.
#include "Script/Records/Shop.h"
#include "engine/ui/Screen.h"

class MenuButton;
class TimerUI;
namespace engine {
class Label;
class Sprite;
}  // namespace engine

class Shop_TimeSale : public ScreenPart {
public:
    Ref<Sprite> sprite_package;
    Ref<Label> label_lv;
    Ref<TimerUI> m_ends;
    Ref<MenuButton> m_buy;
    FIELDS_AFTER(ScreenPart, sprite_package, label_lv, m_ends, m_buy)
    METHODS(OnClick_TimeSale)

    void Set(const PacketData::pd_ShopCategoryInfo& category, Callback<Shop_TimeSale&> onTimeEnd);
    void OnClick_TimeSale();

private:
    void OnTimeEnd();

    PacketData::pd_ShopCategoryInfo m_pd_ShopCategoryInfo;
    Callback<Shop_TimeSale&> m_TimeEndAct;
};
