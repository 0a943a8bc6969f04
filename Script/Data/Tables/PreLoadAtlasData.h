#pragma once
// The atlases of card photos and of event promotions. Their sprites are pictures that are painted when first shown, so
// an atlas only names them.
#include "Script/Framework/MonoSingleton.h"

namespace engine {
struct Atlas;
}

class PreLoadAtlasData : public MonoSingleton<PreLoadAtlasData> {
public:
    // None unless a card has that PhotoName.
    std::shared_ptr<Atlas> FindAtlas_PlayerCard(const std::string& spriteName);
    // By a promotion's AtlasName, or none. It holds the tokens "promo_item_01" and "promo_item_02", and their
    // packs "promo_pack_01" to "promo_pack_04".
    std::shared_ptr<Atlas> FindAtlas_Promotion(const std::string& name);

    void OnInitialize() override { SetDontDestroy(); }

private:
    std::shared_ptr<Atlas> m_playerCards;
    OrderedMap<std::string, std::shared_ptr<Atlas>> m_promotions;
};

extern template class MonoSingleton<PreLoadAtlasData>;
