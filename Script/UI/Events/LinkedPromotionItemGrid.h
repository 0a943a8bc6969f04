#pragma once
// The items of one reward of a linked promotion, side by side. A touch on a chest asks for its tooltip.
#include "Script/UI/Events/LinkedPromotionItem.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine

class LinkedPromotionItemGrid : public ScreenPart {
public:
    class ItemUI : public ScreenPart {
    public:
        void OnClick_ChestBox();

        Ref<Sprite> m_Image;
        Ref<Label> m_ItemCount;
        Ref<SceneObject> m_info;  // the mark of a chest
        const StaticData::sd_RewardChest* m_rewardChest = nullptr;
        FIELDS_AFTER(ScreenPart, m_Image, m_ItemCount, m_info)
        METHODS(OnClick_ChestBox)
    };

    void Set(const std::vector<LinkedPromotionItem::Param>& items);

    std::vector<Ref<ItemUI>> m_ItemUIs;
    FIELDS_AFTER(ScreenPart, m_ItemUIs)
};
