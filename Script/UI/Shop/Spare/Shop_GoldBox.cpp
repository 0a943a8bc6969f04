#include "Script/UI/Shop/Spare/Shop_GoldBox.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Tables/OfferTables.h"
#include "Script/Data/Tables/PlayerCardTable.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Records/ServerTime.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

using namespace ClientGameData;
using StaticData::sd_PlayerCard;

namespace {

const sd_PlayerCard* CardOf(int cardID) { return TableOf<PlayerCardTable>().Get_BasePlayerCardData(cardID); }

// The first card of the highest grade among those that the league can draw. None without a promotion.
const sd_PlayerCard* FeaturedCard(int league) {
    const ConnectAck& account = GameDataManager::StoredAnswer();
    const auto* promotion = TableOf<PromotionTable>().PromotionPlayer().Find(account.promotion_idn);
    if (account.promotion_state != ePromotionState::FullPromotion || !promotion) return nullptr;
    const sd_PlayerCard* best = nullptr;
    for (int cardID : KXUtil::Get_StringtoList(promotion->PlayersIDN))
        if (const auto* card = CardOf(cardID); card && card->UnlockLeague <= league)
            if (!best || card->CardGrade > best->CardGrade) best = card;
    return best;
}

// The promotion that ended last, of those whose first card belongs to the league, leaves its picture on the chest.
std::string ChestPicture(int league) {
    const StaticData::sd_PromotionPlayer* last = nullptr;
    for (const auto& [idn, promotion] : TableOf<PromotionTable>().PromotionPlayer()) {
        if (promotion.PromotionEndAt() > ServerTime() || promotion.ShopBoxImage.empty()) continue;
        const std::vector<int> cards = KXUtil::Get_StringtoList(promotion.PlayersIDN);
        const auto* first = cards.empty() ? nullptr : CardOf(cards.front());
        if (first && first->UnlockLeague == league && (!last || promotion.PromotionEndAt() > last->PromotionEndAt()))
            last = &promotion;
    }
    return last ? last->ShopBoxImage : Format("shop_legendbox_le{0:D2}", league);
}

}  // namespace

void Shop_GoldBox::Fill() {
    const int league = Model<SeasonInfo>().Get_MyRewardTier(false);
    const sd_PlayerCard* featured = FeaturedCard(league);
    ShowChest(*GetData<ShopItem>());
    m_picture->sprite = ChestPicture(league);
    sprite_promtionCharacter->sprite = featured ? Format("shop_{0}", featured->CardUID) : "None";
    label_promotionName->SetText(featured ? KFSLocalization::GetPlayerName(featured->PlayerName) : "");
}

DESCRIBE(Shop_GoldBox)
