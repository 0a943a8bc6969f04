#pragma once
// Between two halves of an inning: how far the match is, and each side's runs, hits and errors.
#include "Script/UI/InGame/IngameUI.h"

class KXTeam;
class KXUIEndInning_InningInfo;
class KXUIEndInning_PlayerInfo;
class PlayerNickName;
namespace engine {
class Label;
class Sprite;
}  // namespace engine

class KXUIEndInningManager : public IngameUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/InGame/Panels/Panel - Endinning",
                                            .UIType = eUIType::Modeless};
    bool IsWanted() const override { return IsStep({eGameStep::ChangeInning}) || Object().ActiveSelf(); }
    void OnEnable() override;

    Ref<engine::Label> label_inning, m_pTopScore, m_pBottomScore, m_pTopHits, m_pBottomHits, m_pTopError,
        m_pBottomError;
    Ref<PlayerNickName> m_pTopTeamName, m_pBottomTeamName;  // visitors, hosts
    Ref<engine::Sprite> m_pTopEmblem, m_pBottomEmblem;
    Ref<KXUIEndInning_InningInfo> nextHalf;
    Ref<KXUIEndInning_PlayerInfo> upNext;
    FIELDS(nextHalf, upNext, label_inning, m_pTopScore, m_pBottomScore, m_pTopHits, m_pBottomHits, m_pTopError,
           m_pBottomError, m_pTopTeamName, m_pBottomTeamName, m_pTopEmblem, m_pBottomEmblem)
};
