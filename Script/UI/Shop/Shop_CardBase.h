#pragma once
// Base of the cards in the shop's sections. It holds the record on offer and shows what all of them have: a picture, a
// name, a note on the picture and the price.
#include <variant>

#include "Script/Records/Shop.h"
#include "Script/UI/Shop/OfferPrice.h"
#include "engine/ui/Screen.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine

class Shop_CardBase : public ScreenPart {
public:
    using FreeChest = std::shared_ptr<PacketData::pd_DailyFreeChestInfo>;
    using DailySlot = std::shared_ptr<PacketData::pd_DailySlotInfo>;
    using ShopItem = const PacketData::pd_ShopItemInfo*;
    using DailyLook = std::shared_ptr<PacketData::pd_DailyShopUniformEmojiData>;
    using RefreshItem = std::shared_ptr<PacketData::pd_ShopRefreshWithDetails>;
    using Ware = std::variant<std::monostate, FreeChest, DailySlot, ShopItem, DailyLook, RefreshItem>;
    enum class eType { None = 0, DailyFreeBox, DailySlot, ShopItem, DailyUniformEmoji, RefreshItem };  // as in Ware

    Ref<Sprite> m_picture, sprite_back;
    Ref<Label> m_name, m_note, m_saleNote;
    Ref<MenuButton> m_buy;
    FIELDS_AFTER(ScreenPart, m_picture, sprite_back, m_name, m_note, m_saleNote, m_buy)
    METHODS(OnClick_Card)

    void Set(Ware ware, Callback<> refresh = {});  // `refresh` runs after a purchase
    virtual void OnClick_Card();                   // opens the purchase popup with a shop item
    void Set_BoxBack(std::string_view sprite);

    eType mType() const { return static_cast<eType>(m_ware.index()); }
    template<class M> M GetData() const {  // none for a record of another kind
        return std::holds_alternative<M>(m_ware) ? std::get<M>(m_ware) : nullptr;
    }
    OfferPrice Price() const;

    void OnEnable() override;
    void OnDisable() override;

protected:
    virtual void Fill() = 0;
    void ShowChest(const PacketData::pd_ShopItemInfo& item);
    void OnUpdateShopPromotion();

    Callback<> m_UIRefresh;

private:
    Ware m_ware;
};
