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
void Play_PurchaseItem(Results results, From from, eTicker ticker, Callback<> finish);
inline void Play_PurchaseItem(Results results, From from, Callback<> finish) {
    Play_PurchaseItem(std::move(results), from, eTicker::Enable, std::move(finish));
}
inline void Play_PurchaseItem(Results results, Callback<> finish) {
    Play_PurchaseItem(std::move(results), {}, std::move(finish));
}
inline void Play_PurchaseItem(Result result, Callback<> finish) {
    Play_PurchaseItem(Results{std::move(result)}, std::move(finish));
}
inline void Play_PurchaseItem(Result result, eTicker ticker, Callback<> finish) {
    Play_PurchaseItem(Results{std::move(result)}, {}, ticker, std::move(finish));
}
Routine<> IPlay_PurchaseItem(Results results, From from, eTicker ticker, Callback<> finish);

void Play_PurchaseGoods(const Results& results, From from = {});
inline void Play_PurchaseGoods(const Result& result, From from = {}) { Play_PurchaseGoods(Results{result}, from); }
void Play_PurchasePromotion(const Tokens& tokens, From from = {});
void Play_PurchasePromotion(const PacketData::pd_EventToken& token, From from = {});
void Play_PurchaseApperance(Result result, SceneObject* target, Callback<> finish);
Routine<> IPlay_PurchaseApperance(Results results, Ref<SceneObject> target, Callback<> finish);
void Play_PurchaseSeasonPass(Callback<> finish, bool isPlatinum, Results results);
Routine<> IPlay_PurchaseSeasonPass(bool isPlatinum, Results results);

// ---- Not called by the game itself. They end when the bar has counted up.
Routine<> IPlay_PurchaseGoods(Result result, From from);
Routine<> IPlay_PurchasePromotion(Tokens tokens, From from);

}  // namespace KXUtil
