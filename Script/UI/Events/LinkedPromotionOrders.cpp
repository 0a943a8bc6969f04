#include "Script/UI/Events/LinkedPromotionOrders.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/LinkedPromotionData.h"
#include "Script/Data/Tables/OfferTables.h"
#include "Script/Platform/Analytics/Analytics.h"
#include "Script/UI/Framework/KXUtil_Reward.h"
#include "Script/UI/Shop/PromotionOrder.h"

using namespace ClientGameData;

namespace {

OfferPrice PriceOf(int rewardIDN) {
    const sd_LinkedPromotionReward* reward = TableOf<LinkedPromotionTable>().Get_Reward(rewardIDN);
    return reward ? PromotionOrder::PriceOf(*reward) : OfferPrice();
}

}  // namespace

std::string LinkedPromotionOrders::GetPriceString(int rewardIDN) { return PriceOf(rewardIDN).Text(); }

void LinkedPromotionOrders::On_Unlock(const LinkedPromotion& chain, Callback<> onComplete, Callback<> onFailed,
                                      KXUtil::From playPosition) {
    if (chain.RewardList().empty()) return;
    Tcp::Session::Game::LinkedPromotionFreeRewardGet claim;
    claim.linkedpromotion_idn = chain.ActivePromotion();
    claim.reward_idn = chain.RewardList().front();
    const OfferPrice price = PriceOf(claim.reward_idn);

    // The chain is looked up again, since a reconnection replaces this object.
    const auto onTaken = [claim, isFree = !price.IsCash()](const Record& answer) {
        const auto now = Model<LinkedPromotionData>().GetLinkedPromotion(claim.linkedpromotion_idn);
        if (now) now->Remove(claim.reward_idn);
        if (isFree) Platform::Analytics::CustomEvent_Result(&answer);
    };
    PromotionOrder{price, chain.ActivePromotion(), chain.PromotionEndAt, playPosition, onTaken, onComplete, onFailed}
        .Take(claim);
}
