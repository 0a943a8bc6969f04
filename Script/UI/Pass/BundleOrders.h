#pragma once
// What is bought of a bundle package, and the present for whoever has bought enough of it. Each order ends in exactly
// one of its actions: onComplete when the items have been presented, else onFailed.
#include "Script/UI/Framework/KXUtil_Reward.h"

namespace BundleOrders {

void Purchase(int packageIDN, int productIDN, Callback<> onComplete, Callback<> onFailed, KXUtil::From from = {});
void PurchaseAll(int packageIDN, Callback<> onComplete, Callback<> onFailed, KXUtil::From from = {});
void CompleteReward(int packageIDN, Callback<> onComplete, Callback<> onFailed = {}, KXUtil::From from = {});

}  // namespace BundleOrders
