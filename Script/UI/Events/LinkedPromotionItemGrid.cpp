#include "Script/UI/Events/LinkedPromotionItemGrid.h"

#include "Script/Framework/GameEvents.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

void LinkedPromotionItemGrid::Set(const std::vector<LinkedPromotionItem::Param>& items) {
    for (size_t i = 0; i < m_ItemUIs.size(); ++i) {
        ItemUI& tile = *m_ItemUIs[i];
        tile.Object().SetActive(i < items.size());
        if (i >= items.size()) continue;
        tile.m_Image->sprite = items[i].item.picture;
        tile.m_ItemCount->SetText(items[i].item.amount);
        tile.m_rewardChest = items[i].rewardChest;
        tile.m_info->SetActive(tile.m_rewardChest != nullptr);
    }
}

void LinkedPromotionItemGrid::ItemUI::OnClick_ChestBox() {
    if (!m_rewardChest) return;
    OnClick_LinkedPromototion_ChestInfo event;
    event.postion = Place().Position();
    event.rewardChest = m_rewardChest;
    EventManager::Instance().TriggerEvent(event);
}

DESCRIBE(LinkedPromotionItemGrid::ItemUI)
DESCRIBE(LinkedPromotionItemGrid)
