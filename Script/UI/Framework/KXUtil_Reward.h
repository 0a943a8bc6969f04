#pragma once
// How the screens show what the server has handed out.
#include "Script/ClientGameData/KXUtil_Purchase.h"

namespace PacketData {
struct pd_EventToken;
}

NAMED_ENUM(eTicker, Enable = 0, OnlyShow, Disable)  // whether the cards of opened chests take taps and show marks

namespace KXUtil {

using Tokens = std::vector<std::shared_ptr<PacketData::pd_EventToken>>;
using From = std::optional<Vec3>;  // where gains fly from; none: from the bar itself

// They go on when the screen that asked has closed. What comes from no opened chest is merged: its cards are opened
// like a chest, its goods fly to the bar at the end.
void Play_PurchaseItem(Results listResult, From vFrom, eTicker eShow, Callback<> pFinish);
inline void Play_PurchaseItem(Results listResult, From vFrom, Callback<> pFinish) {
    Play_PurchaseItem(std::move(listResult), vFrom, eTicker::Enable, std::move(pFinish));
}
inline void Play_PurchaseItem(Results listResult, Callback<> pFinish) {
    Play_PurchaseItem(std::move(listResult), {}, std::move(pFinish));
}
inline void Play_PurchaseItem(Result pResult, Callback<> pFinish) {
    Play_PurchaseItem(Results{std::move(pResult)}, std::move(pFinish));
}
inline void Play_PurchaseItem(Result pResult, eTicker eShow, Callback<> pFinish) {
    Play_PurchaseItem(Results{std::move(pResult)}, {}, eShow, std::move(pFinish));
}
Routine<> IPlay_PurchaseItem(Results listResult, From vFrom, eTicker eShow, Callback<> pFinish);

void Play_PurchaseGoods(const Results& listResult, From vFrom = {});
inline void Play_PurchaseGoods(const Result& pResult, From vFrom = {}) { Play_PurchaseGoods(Results{pResult}, vFrom); }
void Play_PurchasePromotion(const Tokens& listToken, From vFrom = {});
void Play_PurchasePromotion(const PacketData::pd_EventToken& token, From vFrom = {});
void Play_PurchaseApperance(Result pResult, SceneObject* pTarget, Callback<> pFinish);
Routine<> IPlay_PurchaseApperance(Results listResult, Ref<SceneObject> pTarget, Callback<> pFinish);
void Play_PurchaseSeasonPass(Callback<> pFinish, bool bPlatinum, Results listResult);
Routine<> IPlay_PurchaseSeasonPass(bool bPlatinum, Results listResult);

// ---- Not called by the game itself. They end when the bar has counted up.
Routine<> IPlay_PurchaseGoods(Result pResult, From vFrom);
Routine<> IPlay_PurchasePromotion(Tokens listToken, From vFrom);

}  // namespace KXUtil
