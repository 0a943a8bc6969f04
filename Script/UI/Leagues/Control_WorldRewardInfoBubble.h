#pragma once
// The bubble that lists what a rank of the world ranking earns. It goes back to its pool at the next touch or key.
#include "Script/UI/Controls/SpeechBubble.h"
#include "Script/UI/Leagues/WorldClass_RewardUI.h"

class Control_WorldRankListItem;
namespace engine {
class Widget;
}

class Control_WorldRewardInfoBubble : public Control_SpeechBubble {
public:
    static constexpr std::string_view PoolKey = "WorldRanking_Reward", Path = "UI/Prefab/Pvp/WorldRanking_Reward";

    // Shows one at the row's button, above everything of the row's screen. A rank without a reward gets none.
    static void ShowAt(Control_WorldRankListItem& row);

    Ref<Widget> sheet, Tail;
    WorldClass_RewardUI::Slots List_RewardUI;
    FIELDS_AFTER(Control_SpeechBubble, sheet, Tail, List_RewardUI)

private:
    void Set(const WorldClass_RewardUI::Reward& reward, int panelDepth);
    void PointAt(Vec3 worldPosition);
};
