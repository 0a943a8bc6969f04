#pragma once
// The league screen's panel with the ranks around the player's own, and the way to the whole ranking.
#include "Script/Session/PlayerPrefsInfo.h"
#include "engine/ui/Screen.h"

class Control_WorldRankListItem;
class TimerUI;
namespace engine {
class Grid;
}

class LeagueInfo_RankingList : public ScreenPart {
public:
    // Asks the server for the running season's list unless the model's is fresh. False: the request has failed.
    static Routine<bool> RefreshRanking();
    static Routine<> OpenWholeRanking();

    void Show(bool isNew);  // new: it stays empty until UpdateRankList
    void UpdateRankList(const PlayerPrefsInfo::WorldClassRanking::Entries& entries);
    void OnClick_ShowMore();

    Ref<Grid> m_Grid;
    Ref<SceneObject> Go_ShowMore, Go_DisableRanking, Go_NothingRanking;
    Ref<TimerUI> m_TimerUI;
    FIELDS_AFTER(ScreenPart, m_Grid, Go_ShowMore, Go_DisableRanking, Go_NothingRanking, m_TimerUI)
    METHODS(OnClick_ShowMore)

private:
    std::vector<Ref<Control_WorldRankListItem>> mList_RankingItem;
    RoutineHandle m_opening;
};
