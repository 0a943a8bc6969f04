// The part of the model LinkedPromotion that needs the store and the screens.
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/LinkedPromotionData.h"
#include "Script/Data/Tables/OfferTables.h"
#include "Script/Platform/Analytics/Analytics.h"
#include "Script/UI/Shop/PromotionOrder.h"

using namespace ClientGameData;

namespace {

OfferPrice PriceOf(int rewardIDN) {
    const sd_LinkedPromotionReward* reward = TableOf<LinkedPromotionTable>().Get_Reward(rewardIDN);
    return reward ? PromotionOrder::PriceOf(*reward) : OfferPrice();
}

}  // namespace

std::string LinkedPromotion::GetPriceString(int rewardIDN) const { return PriceOf(rewardIDN).Text(); }

void LinkedPromotion::On_Unlock(Callback<> OnComplete, Callback<> OnFailed, KXUtilReward::From _playPosition) const {
    if (m_RewardList.empty()) return;
    Tcp::Session::Game::LinkedPromotionFreeRewardGet claim;
    claim.linkedpromotion_idn = m_ActivePromotion;
    claim.reward_idn = m_RewardList.front();
    const OfferPrice price = PriceOf(claim.reward_idn);

    // The chain is looked up again, since a reconnection replaces this object.
    const auto onTaken = [claim, isFree = !price.IsCash()](const Record& answer) {
        const auto chain = Model<LinkedPromotionData>().GetLinkedPromotion(claim.linkedpromotion_idn);
        if (chain) chain->Remove(claim.reward_idn);
        if (isFree) Platform::Analytics::CustomEvent_Result(&answer);
    };
    PromotionOrder{price, m_ActivePromotion, PromotionEndAt, _playPosition, onTaken, OnComplete, OnFailed}.Take(claim);
}
