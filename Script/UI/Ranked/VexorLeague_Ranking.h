#pragma once
// The ranked mode's ranking. While the own row is scrolled out of sight, a copy of it is pinned to that edge.
#include "Script/UI/Framework/BaseUI.h"
#include "Script/UI/Ranked/RankedRanks.h"

class KeyedList;
class VexorLeague_RankingSlot;
namespace Tcp::Session::Game {
struct VexorLeagueSeasonRankingGetAck;
}
namespace engine {
class Label;
}

class VexorLeague_Ranking : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/VexorLeague/VexorLeague_Ranking",
                                            .IsCheckBackKey = true};

    void Set(const Tcp::Session::Game::VexorLeagueSeasonRankingGetAck& answer);
    const RankedRanks::Entries& Entries() const { return m_lstData; }  // as they are listed
    void OnClick_Reward();

    void Focus(bool isNew) override;
    void OutFocus(bool isHide) override;
    void OnLate() override { UpdateMySlot(); }

    Ref<KeyedList> m_rows;
    Ref<VexorLeague_RankingSlot> m_myTopSlot, m_myBottomSlot;
    Ref<SceneObject> m_emptyString, m_goTime;
    Ref<Label> m_timer, m_Title;
    FIELDS(m_rows, m_myTopSlot, m_myBottomSlot, m_emptyString, m_goTime, m_timer, m_Title)
    METHODS(OnClick_Reward)

private:
    void PlaceOwnEntry();
    void UpdateMySlot();
    void OnRefresh();
    Routine<> CoVexorLeagueTimer();

    RankedRanks::Entries m_lstData;
    std::optional<size_t> m_ownIndex;  // none while nothing is listed
    RoutineHandle m_seasonTimer;
};
