#include "Script/ClientGameData/PromotionBanner.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/ShopPromotion.h"
#include "Script/Data/Tables/OfferTables.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Records/ServerTime.h"

namespace ClientGameData {

void PromotionBanner::SetData(ConnectAck& answer) {
    PromotionIDN = answer.promotion_idn;
    PromotionStartAt = answer.promotion_start_at;
    mlstPlayer.clear();
    m_start.Cancel();
    if (answer.promotion_state == ePromotionState::None || PromotionStartAt <= ServerTime()) return;

    if (const auto* promotion = TableOf<PromotionTable>().PromotionPlayer().Find(PromotionIDN))
        mlstPlayer = KXUtil::Get_StringtoList(promotion->PlayersIDN);
    m_start.Set(PromotionStartAt, Call<&PromotionBanner::OnStarted>(this));
}

void PromotionBanner::OnStarted() {
    mlstPlayer.clear();
    Notify();
    Model<ShopPromotion>().RefreshPackagesWithNextRequest();
}

}  // namespace ClientGameData
