#pragma once
// The timed substitution screen of a ranked match: the player puts several substitutions together before a countdown
// ends. No step opens it; matches use KXUIInGame_ReplaceSet.
#include "Script/UI/InGame/IngameUI.h"
#include "Script/UI/InGame/Substitution/Spare/SubstitutionPlan.h"

class KXActor;
class KXUIInGame_Player;
class KXUIInGame_ReplacePlayer_Info;
class KXUIInGame_ReplacePlayer_PlayerList;
class MenuButton;
namespace engine {
class Label;
}

class KXUIInGame_ReplacePlayer : public IngameUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/InGame/Panels/Panel - ReplacePlayerPopup",
                                            .UIType = eUIType::Modeless,
                                            .depthGroup = PopupGroup};
    void Set(Callback<> onExit, Callback<> onConfirm);  // shows it and starts the countdown
    const SubstitutionPlan& Plan() const { return m_plan; }
    void OnClickConfirm();
    void OnClickExit();

    void OpenSample() override;

    std::vector<Ref<KXUIInGame_Player>> m_players;
    Ref<KXUIInGame_ReplacePlayer_Info> m_selectedPlayerInfo;
    Ref<KXUIInGame_ReplacePlayer_PlayerList> m_replacePlayerList;
    Ref<MenuButton> confirm;
    Ref<Label> m_timeText;
    FIELDS(m_players, m_selectedPlayerInfo, m_replacePlayerList, confirm, m_timeText)
    METHODS(OnClickConfirm, OnClickExit)

private:
    void ReadTeam();
    void ShowPlaces();
    void OnClickPlace(size_t place);
    void OnSelectPlayer(size_t place);
    void OnReplacePlayer(int card);
    Routine<> CountDown();
    void OnTimeOut();
    void Close(const Callback<>& callback);

    SubstitutionPlan m_plan;
    std::map<int, const KXActor*> m_actors;  // by card
    std::vector<const KXActor*> m_usedPlayer;
    size_t m_selectedPlace = 0;
    Callback<> m_onExitCallback, m_onConfirmCallback;
};
