#pragma once
// One row of the world ranking's rewards: a range of ranks and what it earns. A tap on an item names it in a bubble.
#include "Script/UI/Controls/Control_Base.h"
#include "Script/UI/Leagues/WorldClass_RewardUI.h"

class RankBadge;

class Control_WorldRank_RewardInfo : public Control_Base {
public:
    static constexpr std::string_view PoolKey = "Control_WorldRank_RewardItem",
                                      Path = "UI/Prefab/Pvp/Control_WorldRank_RewardItem";

    void Set(const WorldClass_RewardUI::Reward& reward);

    Ref<RankBadge> rank;
    WorldClass_RewardUI::Slots List_RewardUI;
    FIELDS_AFTER(Control_Base, rank, List_RewardUI)

private:
    void OnClick_RewardInfo(WorldClass_RewardUI& slot);
};
