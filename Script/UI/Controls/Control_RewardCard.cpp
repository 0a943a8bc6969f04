#include "Script/UI/Controls/Control_RewardCard.h"

#include "Script/Data/Tables/Records/Appearance.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Records/Shop.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

void Control_RewardCard::Set(const PacketData::pd_ShopItemInfo& item, float scale) {
    const std::string heap = KXUtil::Get_GoodsSpriteName(item.GiveItemType, item.GiveItemCount);
    m_icon->sprite = heap.empty() ? KXUtil::Get_GoodsSpriteName(item.GiveItemType) : heap;
    m_amount->SetText(Format("x{0:n0}", item.GiveItemCount));
    Show(*m_goods, scale);
}

void Control_RewardCard::Set(const StaticData::sd_Appearance& appearance, float scale) {
    KXUtil::Set_FrameSprite(&appearance, m_appearance);
    Show(m_appearance->Object(), scale);
}

void Control_RewardCard::Show(const SceneObject& part, float scale) {
    for (SceneObject* each : {m_goods.Get(), &m_appearance->Object()}) each->SetActive(each == &part);
    Place().SetLocalScale({scale, scale, scale});
}

DESCRIBE(Control_RewardCard)
