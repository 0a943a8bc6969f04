#include "Script/UI/Uniforms/UniformInvenItem.h"

#include "Script/Data/Tables/Records/Appearance.h"
#include "Script/Data/Texts/Extensions.h"
#include "engine/ui/Sprite.h"

int UniformInvenItem::ItemData::Weight() const {
    const std::pair<bool, int> groups[] = {{State & Equip, 30000},
                                           {State & New, 20000},
                                           {State & Gain, 10000},
                                           {!(State & Lock), 0},
                                           {Route == ROUTE_NONE && PriceType == eGoodsType::GOLD, 4000},
                                           {Route == ROUTE_NONE && PriceType == eGoodsType::GEM, 3000},
                                           {Route == ROUTE_DAILY, 2000},
                                           {Route == ROUTE_ACITVE_GOLDENPASS, 1000}};
    for (const auto& [fits, weight] : groups)
        if (fits) return weight + UniformInfo->UniformIDN;
    return UniformInfo->UniformIDN;
}

void UniformInvenItem::Set(const ItemData& data, bool isChosen, Callback<> onSelect) {
    OnSelect = std::move(onSelect);
    sprite_img->sprite = "emblem_" + Lower(data.UniformInfo->UniformName);
    go_Used->SetActive(data.State & Equip);
    go_New->SetActive(data.State & New);
    go_Chosen->SetActive(isChosen);
    if (!(data.State & Lock)) ShowOwned(KFSLocalization::GetUniformName(data.UniformInfo->UniformName));
    else if (data.IsForSale()) ShowPrice(data.PriceType, data.Price);
    else if (data.Route == ROUTE_EVENT) ShowLocked(Extensions::Get(eString::Common_Info_Event));
    else ShowLocked(data.Route.ends_with(ROUTE_GOLDENPASS) ? KFSLocalization::Get("Uniforms_Pass") : "");
}

DESCRIBE(UniformInvenItem)
