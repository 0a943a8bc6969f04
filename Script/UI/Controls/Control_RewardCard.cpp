#include "Script/UI/Controls/Control_RewardCard.h"

#include "Script/Data/Tables/Records/Appearance.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Records/Shop.h"
#include "engine/ui/Sprite.h"

void Control_RewardCard::Set(const PacketData::pd_ShopItemInfo& item, float scale) {
    const std::string heap = KXUtil::Get_GoodsSpriteName(item.GiveItemType, item.GiveItemCount);
    m_goods->sprite = heap.empty() ? KXUtil::Get_GoodsSpriteName(item.GiveItemType) : heap;
    Show(*m_goods, scale);
}

void Control_RewardCard::Set(const StaticData::sd_Appearance& appearance, float scale) {
    KXUtil::Set_FrameSprite(&appearance, m_appearance);
    Show(*m_appearance, scale);
}

void Control_RewardCard::Show(const Sprite& picture, float scale) {
    for (const Ref<Sprite>& each : {m_goods, m_appearance}) each->Object().SetActive(each.Get() == &picture);
    Place().SetLocalScale({scale, scale, scale});
}

DESCRIBE(Control_RewardCard)
