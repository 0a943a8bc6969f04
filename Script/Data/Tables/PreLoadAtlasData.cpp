#include "Script/Data/Tables/PreLoadAtlasData.h"

#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/PlayerCardTable.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Framework/Single.h"
#include "engine/ui/Sprite.h"

namespace {

SpriteLook LookOfPicture(const std::string& name) {
    SpriteLayer layer;
    layer.shape = "Pictures/" + name;
    return {layer};
}

}  // namespace

std::shared_ptr<Atlas> PreLoadAtlasData::FindAtlas_PlayerCard(const std::string& spriteName) {
    if (!m_playerCards) {
        m_playerCards = std::make_shared<Atlas>();
        for (const auto& [id, card] : TableOf<PlayerCardTable>().Get_PlayerCardDic_byKFS())
            m_playerCards->sprites[card.PhotoName] = LookOfPicture("photo_" + card.PhotoName);
    }
    return m_playerCards->Has(spriteName) ? m_playerCards : nullptr;
}

std::shared_ptr<Atlas> PreLoadAtlasData::FindAtlas_Promotion(const std::string& name) {
    if (!name.starts_with("Atlas_")) return nullptr;
    std::shared_ptr<Atlas>& atlas = m_promotions[name];
    if (atlas) return atlas;
    atlas = std::make_shared<Atlas>();
    for (const bool normal : {true, false})
        atlas->sprites[KXUtil::Get_PromotionBaseSpriteName(normal)] =
            LookOfPicture(Format("Token.{0}.{1}", normal ? "Silver" : "Gold", name));
    int pack = 0;
    for (const std::string_view heap : {"Few.Silver", "Many.Silver", "Few.Gold", "Many.Gold"})
        atlas->sprites[Format("promo_pack_{0:D2}", ++pack)] = LookOfPicture(Format("Tokens.{0}.{1}", heap, name));
    return atlas;
}

void StaticData::sd_PlayerCard::Set_Photo(Sprite* sprite) const {
    if (!sprite) return;
    sprite->atlas = PreLoadAtlasData::Instance()->FindAtlas_PlayerCard(PhotoName);
    sprite->sprite = sprite->atlas ? PhotoName : "None";
}

template class MonoSingleton<PreLoadAtlasData>;
