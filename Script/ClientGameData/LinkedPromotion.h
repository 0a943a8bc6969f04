#pragma once
// One active chain of rewards, which are taken in order: some are free, some are bought in the store.
#include "Script/Game.h"

class LinkedPromotion {
public:
    void Set(int activePrmotion, std::vector<int> rewardList);

    int ActivePromotion() const { return m_ActivePromotion; }
    const std::vector<int>& RewardList() const { return m_RewardList; }  // those not taken yet, the next one first
    int Get_Item(int index) const;                                       // 0 past the end
    void Remove(int rewardIDN);

    DateTime PromotionEndAt;

private:
    int m_ActivePromotion = -1;
    std::vector<int> m_RewardList;
};
