#pragma once
// The main screen between two matches. Its buttons lead to every mode and every other screen; whenever it comes to the
// front it has its widgets read the models again.
#include "Script/Records/Enums.h"
#include "Script/UI/Framework/BaseUI.h"

class LobbyRewardBoxes;
class LobbyUISet;
struct OnAccountNoticesChanged;
struct OnChangeProfileIcon;
struct OnOptionsClosed;
struct OnResumeLobbyMusic;
namespace Tcp::Session::Game {
struct ReconnectAck;
}

class Lobby : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/Lobby_Main"};

    static Lobby* InFront();  // none while another main screen covers it, and in other scenes
    // For a main screen that may have opened in the lobby's place, after it has closed: opens the lobby when no main
    // screen is left.
    static void OpenIfNoneIsLeft();
    static void StartLobbyBGM();
    static void StartPractice();
    static void OpenEventMode();
    static void CheckNewEventMode();  // announces a running event mode, once

    void OnClick_PvP();
    void OnClick_GoPvpFriendly();
    void OnClick_GoExerciesMode();
    void OnClick_GoEventMode() { OpenEventMode(); }
    void OnClick_AllModes();
    void OnClick_Club();
    void OnClick_Quest();
    void OnClick_Mail();
    void OnClick_Player();
    void OnClick_PlayerImage();
    void OnClick_CenterImage();
    void OnClick_Option();
    void OnClick_Shop();
    void OnClick_AD();
    void OnClick_PiggyBank();
    void OnClick_BundlePackage();
    void OnClick_CustomPackage_Unlock();
    void OnClick_CustomPackage_Level();
    void OnClick_Attendance();  // opens the book that has rewards left
    static void OpenAttendance(PacketData::eAttendanceRewardActiveType track);
    void OnClick_GoToLogin();

    void OnCreate() override;
    void OnDestroy() override { m_entering.Stop(); }
    void Focus(bool isNew) override;
    void OutFocus(bool isHide) override;

    Ref<LobbyUISet> m_LobbyUISet;
    Ref<LobbyRewardBoxes> m_LobbyRewardBoxes;
    float LongestAnimTime = 0;  // seconds; of the chests that have arrived in their slots
    FIELDS(m_LobbyUISet, m_LobbyRewardBoxes)
    METHODS(OnClick_PvP, OnClick_GoPvpFriendly, OnClick_GoExerciesMode, OnClick_GoEventMode, OnClick_AllModes,
            OnClick_Club, OnClick_Quest, OnClick_Mail, OnClick_Player, OnClick_PlayerImage, OnClick_CenterImage,
            OnClick_Option, OnClick_Shop, OnClick_AD, OnClick_PiggyBank, OnClick_BundlePackage,
            OnClick_CustomPackage_Unlock, OnClick_CustomPackage_Level, OnClick_Attendance, OnClick_GoToLogin)

private:
    static void CheckFriendly();
    static Routine<> EnterSearch();
    static Routine<> EnterClub();
    void Enter(Routine<> way);
    void OpenAdverts();
    void RefreshWidgets();
    Routine<> FollowUp();

    void OnEnableModeless(std::type_index screen, bool isOpen);
    void Refresh_ProfileCommonWithLobbyNickName(const OnChangeProfileIcon& event);
    void RefreshNotices(const OnAccountNoticesChanged& event);
    void RebuildBanners(const OnOptionsClosed& event);
    void ResumeMusic(const OnResumeLobbyMusic& event);
    void OnReconnected(const Tcp::Session::Game::ReconnectAck& answer);
    void ShowClub();

    RoutineHandle m_entering;  // the way into the search or the club, which may outlast the lobby's being in front
};
