#pragma once
// The screens that take part in presenting rewards. The screens' layer installs its own stage with Set; a function that
// it doesn't override does nothing, like a screen that isn't open.
#include "Script/Framework/KXUtil_Reward.h"

class KXRewardStage {
public:
    virtual ~KXRewardStage() = default;

    // ---- the currency bar
    virtual bool HasMoneyUI() { return false; }
    virtual void PlayGoodsAnim_Add(eGoodsType, int64_t, Vec3) {}
    virtual void Refresh_Immediate(eGoodsType) {}
    virtual Vec3 Get_MoneyEffectStartPos(eGoodsType) { return {}; }
    virtual bool IsCountingGoods() { return false; }
    virtual void PlayPromotionAnim_Add(eEventTokenType, int64_t, Vec3) {}
    virtual Vec3 Get_PromotionEffectStartPos(eEventTokenType) { return {}; }
    virtual bool IsCountingPromotion() { return false; }

    // ---- other screens. A routine ends when its screen is done.
    virtual Routine<> ShowChests(KXUtilReward::Results, eTicker) { co_return; }
    virtual Routine<> PlayObject(Ref<SceneObject>) { co_return; }  // lifts it above all screens, as a gain
    virtual void Directing_Appearance() {}                         // a new uniform in the lobby
    virtual void OpenSeasonPass() {}                               // unless it is open
    virtual Routine<> ShowSeasonPassBought(bool /*platinum*/) { co_return; }
    virtual Routine<> ShowSeasonPassTrack() { co_return; }  // from the place before the purchase

    static KXRewardStage& Now();
    static void Set(std::unique_ptr<KXRewardStage> pStage);
};
