/*
 * Holds what a pooled row needs between its filling and its return: the entry, the callback and
 * the scene references. Set supplies the entry, while OnRewardInfo is assigned from outside. A tap
 * on the reward button hands the row itself to that callback, which can then read the rank and the
 * place for a bubble.
 */
#pragma once
// One row of the world ranking. A tap opens the player's profile; its button tells what the rank earns.
#include "Script/UI/Controls/Control_Base.h"
#include "Script/UI/Leagues/RankerView.h"

class RankBadge;
namespace engine {
class Label;
}

class Control_WorldRankListItem : public Control_Base {
public:
    static constexpr std::string_view PoolKey = "Control_WorldRankListItem",
                                      Path = "UI/Prefab/Pvp/Control_WorldRankListItem";

    void Set(std::shared_ptr<RankerView::Entry> entry, bool isCurrentSeason);
    // Valid only after Set, since there is no entry before it.
    const RankerView::Entry& RankingData() const { return *mRankingData; }
    Vec3 WorldPosition_RewardInfo() const { return Parent_RewardInfo->place.Position(); }

    void OnClick_UserInfo();
    void OnClick_RewardInfo() { OnRewardInfo(*this); }
    void ReturnPool() override;

    Callback<Control_WorldRankListItem&> OnRewardInfo;

    Ref<RankBadge> rank;
    Ref<RankerView> Go_UserInfo;
    Ref<Label> Label_TrophyPoint;
    Ref<SceneObject> Go_SlotMe, Parent_RewardInfo;
    FIELDS_AFTER(Control_Base, rank, Go_UserInfo, Label_TrophyPoint, Go_SlotMe, Parent_RewardInfo)
    METHODS(OnClick_UserInfo, OnClick_RewardInfo)

private:
    std::shared_ptr<RankerView::Entry> mRankingData;
};
