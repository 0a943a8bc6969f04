#pragma once
// What the server has handed out: goods, cards and looks. The client's data take it over first, then the screens show
// it (UI/Framework/KXUtil_Reward.h).
#include "Script/Game.h"

namespace PacketData {
struct pd_GetItemResult;
}

namespace KXUtil {

using Result = std::shared_ptr<PacketData::pd_GetItemResult>;
using Results = std::vector<Result>;

void Update_PurchaseItem(const Results& results, eUpdateItem update);
inline void Update_PurchaseItem(const Result& result, eUpdateItem update) {
    Update_PurchaseItem(Results{result}, update);
}

int GetShardCount(int cardID, int addedCards);  // that the cards beyond the highest level turn into

}  // namespace KXUtil
