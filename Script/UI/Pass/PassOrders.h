#pragma once
// What the season pass's screens ask of the server. Each order goes the road of Purchases, and on when they close.
#include "Script/UI/Pass/PassRules.h"

namespace PassOrders {

// The goods fly from that world position. `onPresented` is skipped when the server grants nothing.
void RequestReward(std::shared_ptr<const PassRules::Reward> reward, Vec3 from, Callback<> onPresented);
// Buys the next tier for gems. The season's model sends no notice, so that `onBought` can animate the change.
void Skip(Callback<> onBought);
void OpenBuyChoice();  // between the golden and the platinum pass

}  // namespace PassOrders
