#include "Script/ClientGameData/LinkedPromotion.h"

#include "Script/ClientGameData/BaseData.h"
#include "Script/Data/Tables/OfferTables.h"
#include "Script/Framework/KXUtil.h"

using namespace ClientGameData;

void LinkedPromotion::Set(int activePrmotion, std::vector<int> rewardList) {
    m_ActivePromotion = activePrmotion;
    m_RewardList = std::move(rewardList);
    const sd_LinkedPromotionInfo* chain = TableOf<LinkedPromotionTable>().Get_Promotion(activePrmotion);
    PromotionEndAt = chain ? chain->PromotionEndAt : DateTime();
}

int LinkedPromotion::Get_Item(int index) const {
    return index >= 0 && index < std::ssize(m_RewardList) ? m_RewardList[static_cast<size_t>(index)] : 0;
}

void LinkedPromotion::Remove(int rewardIDN) {
    if (auto found = std::ranges::find(m_RewardList, rewardIDN); found != m_RewardList.end()) m_RewardList.erase(found);
    KXUtil::Log("{0} {1} left: {2}", eLOG_TITLE::LINKEDPROMOTION, m_RewardList.size(), JsonValue(m_RewardList).Json());
}
