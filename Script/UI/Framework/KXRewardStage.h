#pragma once
// The client's data and the screens that take part when rewards are handed out. Whoever has them puts his own stage
// here; what he leaves as it is does nothing, as does a screen that isn't open.
#include "Script/Framework/KXUtil_Reward.h"

namespace PacketData {
struct pd_AppearanceWithType;
struct pd_Goods;
struct pd_PlayerReward;
struct pd_QuestResultData;
}  // namespace PacketData

class KXRewardStage {
public:
    template<class T> using List = std::vector<std::shared_ptr<T>>;
    virtual ~KXRewardStage() = default;

    // ---- the client's data
    virtual void SetGoodsData(const List<PacketData::pd_Goods>&, bool /*notify*/) {}
    virtual void CopyShowList() {}  // remembers the cards as they were before
    virtual bool RecruitPlayer(const PacketData::pd_PlayerReward&) {
        return false;
    }  // whether a package is offered for it now
    virtual void AddAppearance(const List<PacketData::pd_AppearanceWithType>&, bool /*notice*/) {}
    virtual void AddEmojis(const std::vector<int>&, bool /*notice*/) {}
    virtual void AddEventTokens(const List<PacketData::pd_EventToken>&) {}
    virtual void UpdateQuestInfo(const List<PacketData::pd_QuestResultData>&) {}
    virtual void UpdatePackage(int /*card*/) {}
    virtual std::optional<int> RemainCardCount(int /*card*/, int /*added*/) {
        return {};
    }  // none: the card isn't owned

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
