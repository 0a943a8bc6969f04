#include "Script/ClientGameData/LinkedPromotion.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/LinkedPromotionData.h"
#include "Script/ClientGameData/PackageStore.h"
#include "Script/Session/ServerInfo.h"
#include "Script/Data/Extensions.h"
#include "Script/Data/Tables/OfferTables.h"
#include "Script/Data/Tables/ShopInfoTable.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Network/Messages/Shop.h"

using namespace ClientGameData;

namespace {

const StaticData::sd_ExternalPackage* StoreProductOf(int rewardIDN) {  // none for a free step
    const sd_LinkedPromotionReward* reward = TableOf<LinkedPromotionTable>().Get_Reward(rewardIDN);
    return reward && reward->isIAP ? TableOf<ShopInfoTable>().Get_ExternalPackage(reward->IAP_IDN) : nullptr;
}

Routine<> TakeStep(int chainIDN, int rewardIDN, Callback<> onComplete, Callback<> onFailed, KXUtilReward::From from) {
    if (const auto* product = StoreProductOf(rewardIDN)) {
        const PackageStore::Outcome outcome = co_await PackageStore::Instance().Buy(product, chainIDN);
        if (!outcome.isGranted) co_return onFailed();
        ReceiveOffer(outcome.items, from, onComplete);
        co_return;
    }
    Tcp::Session::Game::LinkedPromotionFreeRewardGet request;
    request.linkedpromotion_idn = chainIDN;
    request.reward_idn = rewardIDN;
    const auto answer = co_await ServerInfo::IC2S_Send(request);
    if (!answer) co_return onFailed();
    ReportClaim(*answer);  // first: the presentation takes the results apart
    ReceiveOffer(answer->result, from, onComplete);
}

}  // namespace

void LinkedPromotion::Set(int activePrmotion, std::vector<int> rewardList) {
    m_ActivePromotion = activePrmotion;
    m_RewardList = std::move(rewardList);
    const sd_LinkedPromotionInfo* chain = TableOf<LinkedPromotionTable>().Get_Promotion(activePrmotion);
    PromotionEndAt = chain ? chain->PromotionEndAt : DateTime();
}

int LinkedPromotion::Get_Item(int index) const {
    return index >= 0 && index < std::ssize(m_RewardList) ? m_RewardList[static_cast<size_t>(index)] : 0;
}

std::string LinkedPromotion::GetPriceString(int rewardIDN) const {
    const auto* product = StoreProductOf(rewardIDN);
    return product ? PackageStore::Instance().PriceOf(*product) : Extensions::Get(eString::Common_BT_Free);
}

void LinkedPromotion::On_Unlock(Callback<> OnComplete, Callback<> OnFailed, KXUtilReward::From _playPosition) const {
    if (m_RewardList.empty()) return;
    GameDataManager::GetData<LinkedPromotionData>()->Start(
        TakeStep(m_ActivePromotion, m_RewardList.front(), std::move(OnComplete), std::move(OnFailed), _playPosition));
}

void LinkedPromotion::Remove(int rewardIDN) {
    if (auto found = std::ranges::find(m_RewardList, rewardIDN); found != m_RewardList.end()) m_RewardList.erase(found);
    KXUtil::Log("{0} {1} left: {2}", eLOG_TITLE::LINKEDPROMOTION, m_RewardList.size(), JsonValue(m_RewardList).Json());
}
