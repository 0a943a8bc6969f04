#pragma once
// What happens when the server hands out goods, cards and looks: the client's data take them over, then the screens
// show them. All of it is called as KXUtil::...
#include "Script/Game.h"

namespace PacketData {
struct pd_EventToken;
struct pd_GetItemResult;
}  // namespace PacketData

NAMED_ENUM(eTicker, Enable = 0, OnlyShow, Disable)  // whether the cards of opened chests take taps and show marks

struct KXUtilReward {
    using Result = std::shared_ptr<PacketData::pd_GetItemResult>;
    using Results = std::vector<Result>;
    using Tokens = std::vector<std::shared_ptr<PacketData::pd_EventToken>>;
    using From = std::optional<Vec3>;  // where gains fly from; none: from the bar itself

    static void Update_PurchaseItem(const Results& listResult, eUpdateItem eUpdate);
    static void Update_PurchaseItem(const Result& pResult, eUpdateItem eUpdate) {
        Update_PurchaseItem(Results{pResult}, eUpdate);
    }

    // They go on when the screen that asked has closed. What comes from no opened chest is merged: its cards are opened
    // like a chest, its goods fly to the bar at the end.
    static void Play_PurchaseItem(Results listResult, From vFrom, eTicker eShow, Callback<> pFinish);
    static void Play_PurchaseItem(Results listResult, From vFrom, Callback<> pFinish) {
        Play_PurchaseItem(std::move(listResult), vFrom, eTicker::Enable, std::move(pFinish));
    }
    static void Play_PurchaseItem(Results listResult, Callback<> pFinish) {
        Play_PurchaseItem(std::move(listResult), {}, std::move(pFinish));
    }
    static void Play_PurchaseItem(Result pResult, Callback<> pFinish) {
        Play_PurchaseItem(Results{std::move(pResult)}, std::move(pFinish));
    }
    static void Play_PurchaseItem(Result pResult, eTicker eShow, Callback<> pFinish) {
        Play_PurchaseItem(Results{std::move(pResult)}, {}, eShow, std::move(pFinish));
    }
    static Routine<> IPlay_PurchaseItem(Results listResult, From vFrom, eTicker eShow, Callback<> pFinish);

    static void Play_PurchaseGoods(const Results& listResult, From vFrom = {});
    static void Play_PurchaseGoods(const Result& pResult, From vFrom = {}) {
        Play_PurchaseGoods(Results{pResult}, vFrom);
    }
    static Routine<> IPlay_PurchaseGoods(Result pResult, From vFrom);  // until the bar has counted up
    static void Play_PurchasePromotion(const Tokens& listToken, From vFrom = {});
    static void Play_PurchasePromotion(const PacketData::pd_EventToken& token, From vFrom = {});
    static Routine<> IPlay_PurchasePromotion(Tokens listToken, From vFrom);
    static void Play_PurchaseApperance(Result pResult, SceneObject* pTarget, Callback<> pFinish);
    static Routine<> IPlay_PurchaseApperance(Results listResult, Ref<SceneObject> pTarget, Callback<> pFinish);
    static void Play_PurchaseSeasonPass(Callback<> pFinish, bool bPlatinum, Results listResult);
    static Routine<> IPlay_PurchaseSeasonPass(bool bPlatinum, Results listResult);

    static int GetShardCount(int iCardID, int iAdded);  // that the cards beyond the highest level turn into

private:
    static Result Merge(const Results& listResult);
};
