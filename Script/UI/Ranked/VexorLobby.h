#pragma once
// The main screen of the ranked mode: the player's rank and points, the season's time left, his squad in the park, and
// the ways to a match, the squad's editor and the ranking. On arrival it presents what the server has announced.
#include "Script/UI/Framework/BaseUI.h"

class Control_PlayerCard;
class LobbyUserUI;
class ParkGround;
class PlayerNickName;
struct OnChangeProfileIcon;
struct OnResumeLobbyMusic;
namespace Tcp::Session::Game {
struct VexorLeagueLobbyAck;
}
namespace engine {
class Button;
class Label;
}  // namespace engine

class VexorLobby : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/VexorLeague/Lobby_VexorMode", .IsCheckBackKey = true};

    static void Enter();  // fetches the mode's state, then opens the screen
    static void StartMainBGM();

    void OnClick_Match();
    void OnClick_CardMenu();
    void OnClick_Ranking();
    void OnClick_Shop();
    void OnClick_Option();
    void OnClick_Help();
    void OnClick_UserProfile();
    void OnClick_Exit() { Hide(); }

    void OnCreate() override;
    void OnDestroy() override;
    void Focus(bool isNew) override;
    void OutFocus(bool isHide) override;
    void Hide() override;

    Ref<Label> m_rank, m_ordinal_suffix, m_rankPoint, m_rankTitle, m_season, m_timer, m_LabelAdmissionFee,
        m_starterName;
    Ref<SceneObject> m_goTime, m_nextUIPos, m_NextPitcher, m_AlarmLineUp, m_SeasonOnStadium;
    Ref<PlayerNickName> m_PlayerNickName;
    Ref<LobbyUserUI> m_LobbyUserUI;
    Ref<Button> m_PlayButton, m_ShopButton;
    Ref<ParkGround> m_park;
    FIELDS(m_rank, m_ordinal_suffix, m_rankPoint, m_rankTitle, m_season, m_timer, m_LabelAdmissionFee, m_starterName,
           m_goTime, m_nextUIPos, m_NextPitcher, m_AlarmLineUp, m_SeasonOnStadium, m_PlayerNickName, m_LobbyUserUI,
           m_PlayButton, m_ShopButton, m_park)
    METHODS(OnClick_Match, OnClick_CardMenu, OnClick_Ranking, OnClick_Shop, OnClick_Option, OnClick_Help,
            OnClick_UserProfile, OnClick_Exit)

private:
    using LobbyAck = Tcp::Session::Game::VexorLeagueLobbyAck;

    static Routine<> StateProcess(std::shared_ptr<const LobbyAck> answer);
    static Routine<> EnterMatch();
    void Set();
    void FollowSeasonStart();
    void OnRefresh();
    void ShowStanding();
    void ShowSquad();
    void ShowUser();
    void SetMatchButton();
    Routine<> CoVexorLeagueTimer();
    void OnChangeProfileIcon(const ::OnChangeProfileIcon& event);
    void ResumeMusic(const OnResumeLobbyMusic& event);

    Ref<Control_PlayerCard> m_playerCard;
    bool m_awaitsSeason = false;
    RoutineHandle m_arrival;  // goes on while the season's result covers this screen
    RoutineHandle m_entering, m_seasonTimer;
};
