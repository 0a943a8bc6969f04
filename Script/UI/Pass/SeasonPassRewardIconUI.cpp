#include "Script/UI/Pass/SeasonPassRewardIconUI.h"

#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

OfferItem SeasonPassRewardIconUI::ItemOf(const PassRules::Reward& reward) {
    OfferItem item = OfferItem::Of(reward.ProvideItem_Type, reward.ProvideItem_IDN, reward.ProvideItem_Count);
    if (reward.ProvideItem_Type == pe_ItemType::Goods) item.amount = "x" + item.amount;
    if (reward.ProvideItem_Type == pe_ItemType::Uniform || reward.ProvideItem_Type == pe_ItemType::Emoji)
        item.amount = Upper(item.amount);
    return item;
}

void SeasonPassRewardIconUI::SetItem(const PassRules::Reward& reward) const {
    const OfferItem item = ItemOf(reward);
    spriteItem->sprite = item.picture;
    labelCount->SetText(item.amount);
}

DESCRIBE(SeasonPassRewardIconUI)
