#pragma once
// The lobby of the club league, from which a club enters a league, follows it and plays its matches.
//
// ClubLeague_Lobby.cpp follows the season and shows what is due once in it; _Actions.cpp has the countdowns, the
// navigator and the buttons.
#include "Script/UI/ClubLeague/ClubLeagueRules.h"
#include "Script/UI/ClubLeague/Control_ClubLeagueReward.h"
#include "Script/UI/Framework/BaseUI.h"

class ClubLeagueStadium;
class ClubLogoUI;
class ClubTrophy;
class Control_ClubStadiumBase;
class UICRPlaySound;
namespace StaticData {
struct sd_ClubLeague;
}
namespace engine {
class Button;
class Label;
class Sprite;
}  // namespace engine

class ClubLeague_Lobby : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/ClubLeague/ClubLeague", .IsCheckBackKey = true};
    using eState = ClubLeagueRules::eLobbyState;

    Ref<Button> Button_Play, Button_Enter, Button_Ready, Button_Close, Button_ClubProgress;
    Ref<UICRPlaySound> UICRPlaySound_Play;
    std::string AudioClip_PlayEnable, AudioClip_PlayDisable;
    Ref<Label> Label_PlayCount, Label_LeagueName, Label_LeaguePoint;
    Ref<::ClubLogoUI> ClubLogoUI;
    Ref<::ClubTrophy> ClubTrophy;
    Ref<SceneObject> Go_FinishPlay, Go_NewUser, Go_LeagueOff, mParentFullStadium;
    // The countdowns and the navigator.
    Ref<Label> Label_NextStateTime, Label_LeagueOpenRemainTime, Label_BetaRemainTime, Label_ServerState;
    Ref<SceneObject> Go_NextState, Go_LeagueOpenRemainTime, Go_Navigater, Go_NaviCurPoint;
    std::vector<Ref<SceneObject>> List_NaviReservePoint, List_NaviPlayablePoint;
    // The rewards, and the panels that a button opens.
    Ref<SceneObject> Go_Reward, Go_RewardRank, Grid_ClubLeagueReward, Grid_ClubLeagueRankReward;
    Ref<Sprite> Sprite_Rank, Sprite_RewardBox;
    Ref<Control_ClubLeagueReward> Control_ClubLeagueReward_MyReward;
    Ref<Button> Button_RewardInfo, Button_RewardRankInfo, Button_Info, Button_HelpReserve, Button_HelpPlayable,
        Button_HelpBeta;
    Ref<SceneObject> Go_RewardInfo, Go_RewardRankInfo, Go_HelpInfo, Go_HelpReserve, Go_HelpPlayable, Go_HelpBeta;
    FIELDS(Button_Play, Button_Enter, Button_Ready, Button_Close, Button_ClubProgress, UICRPlaySound_Play,
           AudioClip_PlayEnable, AudioClip_PlayDisable, Label_PlayCount, Label_LeagueName, Label_LeaguePoint,
           ClubLogoUI, ClubTrophy, Go_FinishPlay, Go_NewUser, Go_LeagueOff, mParentFullStadium, Label_NextStateTime,
           Label_LeagueOpenRemainTime, Label_BetaRemainTime, Label_ServerState, Go_NextState, Go_LeagueOpenRemainTime,
           Go_Navigater, Go_NaviCurPoint, List_NaviReservePoint, List_NaviPlayablePoint, Go_Reward, Go_RewardRank,
           Grid_ClubLeagueReward, Grid_ClubLeagueRankReward, Sprite_Rank, Sprite_RewardBox,
           Control_ClubLeagueReward_MyReward, Button_RewardInfo, Button_RewardRankInfo, Button_Info, Button_HelpReserve,
           Button_HelpPlayable, Button_HelpBeta, Go_RewardInfo, Go_RewardRankInfo, Go_HelpInfo, Go_HelpReserve,
           Go_HelpPlayable, Go_HelpBeta)
    METHODS(OnClick_Enter, OnClick_Ready, OnClick_Close, OnClick_Play, OnClick_Stadium, OnClick_Progress,
            OnClick_Ranking, OnClick_RewardInfo, OnClick_RewardRankInfo, OnClick_Info, OnClick_HelpReserve,
            OnClick_HelpPlayable, OnClick_HelpBeta)

    void Hide() override;
    void Focus(bool isNew) override;
    void OutFocus(bool isHide) override;
    eState State() const { return mState; }

    void OnClick_Enter();
    void OnClick_Ready();
    void OnClick_Close();
    void OnClick_Play();
    void OnClick_Stadium();
    void OnClick_Progress();
    void OnClick_Ranking();
    void OnClick_RewardInfo();
    void OnClick_RewardRankInfo();
    void OnClick_Info();
    void OnClick_HelpReserve();
    void OnClick_HelpPlayable();
    void OnClick_HelpBeta();

private:
    // ---- the season
    void ReloadAndCheckSeason();
    void CheckSeason();  // starts InitState, or has the one that runs check once more
    void OnKicked(const std::string& clubName);
    bool IsResultDue() const;
    Routine<> InitState();
    Routine<> PresentResult();
    Routine<> PresentReward();
    Routine<> PresentSeason();
    void ChangeState(eState state, bool changeBusState);
    void ShowGroupStanding();
    void ShowPlayButton();
    void ShowHead(int trophies);
    void ShowStadium(const StaticData::sd_ClubLeague& league);
    void SetParent_Stadium();

    // ---- the actions
    Routine<> CoNextStateTimer();
    void ShowNextStateTime();
    Routine<> CoBetaTimer();
    void Set_Navigator();
    Routine<> SearchMatch();
    template<class Popup> void OpenLoaded();
    Routine<> Wait_OpenRewardInfo(Ref<Button> button, Ref<SceneObject> info);
    void ReturnPool_ClubLeagueReward();

    eState mState = eState::None;
    Ref<ClubLeagueStadium> mCratedFullStadium;
    Ref<Control_ClubStadiumBase> mStadium;
    int m_stadiumLeague = 0;  // the ClubLeagueUIDN that mStadium shows
    Control_ClubLeagueReward::Rows mList_Control_ClubLeagueReward;
    RoutineHandle m_seasonCheck, m_searching;
    int64_t m_resultShownIn = 0;  // the league during which the result of the one before has been shown
    bool m_isCheckDue = false;
};
