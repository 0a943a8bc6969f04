#pragma once
// The speech bubble that names one item of a world-ranking reward.
#include "Script/UI/Controls/SpeechBubble.h"

class Control_RewardInfoBubble : public Control_SpeechBubble {
public:
    static constexpr std::string_view PoolKey = "WorldRanking_Reward_name",
                                      Path = "UI/Prefab/Pvp/WorldRanking_Reward_name";
    FIELDS_AFTER(Control_SpeechBubble)

    void SetDepth(int depth);
};
