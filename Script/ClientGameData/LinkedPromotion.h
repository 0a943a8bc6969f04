#pragma once
// One active chain of rewards, which are taken in order: some are free, some are bought in the store.
#include "Script/Framework/KXUtil_Reward.h"

class LinkedPromotion {
public:
    void Set(int activePrmotion, std::vector<int> rewardList);

    int ActivePromotion() const { return m_ActivePromotion; }
    const std::vector<int>& RewardList() const { return m_RewardList; }  // those not taken yet, the next one first
    int Get_Item(int index) const;                                       // 0 past the end
    void Remove(int rewardIDN);

    // ---- UI/Events/LinkedPromotion_Unlock.cpp
    std::string GetPriceString(int rewardIDN) const;
    // Takes the next reward; nothing happens when none is left. Ends in OnComplete when the items have been presented,
    // else in OnFailed. The step leaves the list as soon as the server has granted it.
    void On_Unlock(Callback<> OnComplete, Callback<> OnFailed, KXUtilReward::From _playPosition = {}) const;

    DateTime PromotionEndAt;

private:
    int m_ActivePromotion = -1;
    std::vector<int> m_RewardList;
};
