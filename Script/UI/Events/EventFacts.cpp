#include "Script/UI/Events/EventFacts.h"

#include "Script/ClientGameData/EventPromotion.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/UserInfo.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Tables/PlayerCardTable.h"
#include "Script/Data/Tables/PreLoadAtlasData.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Records/Account.h"
#include "engine/ui/Sprite.h"

using namespace ClientGameData;

namespace EventFacts {

EventPromotion& Promotion() { return Model<EventPromotion>(); }

std::string NameOfPlayer(int cardID) {
    const auto* card = TableOf<PlayerCardTable>().Get_BasePlayerCardData(cardID);
    return card ? KFSLocalization::GetPlayerName(card->PlayerName) : "";
}

std::string ToyOf(int cardID) {
    return Format("Toy.Hero.{0}.{1}", cardID, KXUtil::Get_UniformName(Model<UserInfo>().Data().UseUniformIDN));
}

const StaticData::sd_PlayerCard* FeaturedCard() {
    return TableOf<PlayerCardTable>().Get_BasePlayerCardData(Model<EventPromotion>().Info->PromotionPlayerIdn);
}

std::string_view TokenWord(eEventTokenType type) {
    return type == eEventTokenType::Normal ? "soft_token" : "hard_token";
}

void UsePromotionAtlas(const SceneObject& object) {
    const auto& event = Model<EventPromotion>().Info;
    const auto atlas = event ? PreLoadAtlasData::Instance()->FindAtlas_Promotion(event->AtlasName) : nullptr;
    if (!atlas) return;
    for (Sprite* sprite : object.AllDown<Sprite>(true))
        if (atlas->Has(sprite->sprite)) sprite->atlas = atlas;
}

}  // namespace EventFacts
