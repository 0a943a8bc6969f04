#pragma once
// Either team's batting order in a ranked match, shown while the player holds that team's key.
#include "Script/UI/InGame/IngameUI.h"

class Control_PlayerCard;
class KXTeam;
class PlayerNickName;
namespace engine {
class Label;
}

class KXUIInGame_Lineup : public IngameUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/InGame/Panels/Panel - Lineup",
                                            .UIType = eUIType::Modeless};
    struct Slot {
        Ref<Control_PlayerCard> card;
        Ref<Label> num, con, pow, spd;
        Ref<SceneObject> nowHitter;
        FIELDS(card, num, con, pow, spd, nowHitter)
    };

    void SetLineup(const KXTeam& team);
    void Press_MyTeamLineup();
    void Press_OpponentTeamLineup();
    void Release_MyTeamLineup();
    void Release_OpponentTeamLineup();
    bool IsClickLineup() const { return m_goMyClick->ActiveSelf() || m_goOpponentClick->ActiveSelf(); }

    void OpenSample() override;
    void OnEnable() override;

    Ref<SceneObject> m_goMyClick, m_goOpponentClick, m_goLineUp;
    Ref<PlayerNickName> teamName;
    std::vector<Slot> slots;
    FIELDS(m_goMyClick, m_goOpponentClick, m_goLineUp, teamName, slots)
    METHODS(Press_MyTeamLineup, Press_OpponentTeamLineup, Release_MyTeamLineup, Release_OpponentTeamLineup)

private:
    void Release(SceneObject& pressedLook);
};
