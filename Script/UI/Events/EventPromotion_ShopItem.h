#pragma once
// A pack of the event promotion's tokens, which is bought for gems after a question in EventPromotion_BuyPopup.
#include "engine/ui/Screen.h"

#include "Script/Game.h"

class MenuButton;
namespace engine {
class Label;
class Sprite;
}  // namespace engine
namespace PacketData {
struct pd_ShopItemInfo;
}

class EventPromotion_ShopItem : public ScreenPart {
public:
    void Set(const PacketData::pd_ShopItemInfo& item);
    void OnClick_Buy();

    Ref<Sprite> m_picture;
    Ref<Label> m_name, Label_GiveCount;
    Ref<MenuButton> m_buy;
    FIELDS_AFTER(ScreenPart, m_picture, m_name, Label_GiveCount, m_buy)
    METHODS(OnClick_Buy)

private:
    void Buy();

    const PacketData::pd_ShopItemInfo* shopItemData = nullptr;
};
