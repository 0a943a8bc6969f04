#pragma once
// The checks and popups that follow each other whenever the player enters the lobby.
#include "Script/Game.h"

struct LobbyChain {
    static Routine<> OnEnter_Lobby_CheckPopup();  // in front of the lobby screen
    static void OnEnter_ETC_UI();                 // in front of a mode's own lobby

    static Routine<bool> CheckTutorial_Coroutine();  // whether the lobby tutorial has run
    static Routine<> GetTrophy_Coroutine();          // notes LobbyEntry::isWin
    static Routine<> RetryChanceChest();
    static Routine<> CheckDeepLink_Coroutine();
    static Routine<> NewSeasonPass_Coroutine();
    static Routine<> RequestReview_Coroutine();
    static Routine<> FacebookNotice_Coroutine();
    static Routine<> LinkedPromotionPopup_Coroutine();
    static Routine<> CheckLevel_Coroutine();
    static void ReportNotice();
};
