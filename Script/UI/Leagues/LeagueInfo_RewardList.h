#pragma once
// The league screen's panel with the first rewards of the world ranking, and the way to all of them.
#include "Script/Game.h"
#include "engine/ui/Screen.h"

class Control_WorldRank_RewardInfo;
namespace engine {
class Grid;
}

class LeagueInfo_RewardList : public ScreenPart {
public:
    static constexpr size_t MAX_COUNT = 7;

    void Show();
    void OnClick_ShowMore();

    Ref<Grid> m_Grid;
    FIELDS_AFTER(ScreenPart, m_Grid)
    METHODS(OnClick_ShowMore)

private:
    std::vector<Ref<Control_WorldRank_RewardInfo>> mList_RewardInfoItem;
};
