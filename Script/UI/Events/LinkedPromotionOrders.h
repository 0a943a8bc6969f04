#pragma once
// The next step of a chain of rewards: its price, and how it is taken.
#include "Script/UI/Framework/KXUtil_Reward.h"

class LinkedPromotion;

namespace LinkedPromotionOrders {

std::string GetPriceString(int rewardIDN);
// Takes the next reward; nothing happens when none is left. Ends in onComplete when the items have been presented, else
// in onFailed. The step leaves the chain as soon as the server has granted it.
void On_Unlock(const LinkedPromotion& chain, Callback<> onComplete, Callback<> onFailed,
               KXUtil::From playPosition = {});

}  // namespace LinkedPromotionOrders
