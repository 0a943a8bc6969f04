#pragma once
// The scene between two matches. It opens the lobby's screens, runs the chain of popups in front of them, and tells the
// player what happens to his account meanwhile.
#include "Script/Session/KXSceneManagerKXT.h"
#include "Script/UI/Lobby/LobbyEntry.h"

class KXLobbyScene : public KXBaseScene {
public:
    using eState = LobbyEntry::eState;
    static eState mState() { return LobbyEntry::Current().mState; }

    void Init() override;
    Routine<> OnEnter() override;
    Routine<> OnRelease() override;

private:
    Routine<> CheckPopups();
    void OnTime_DeleteAccount();
    void OnTime_EndSeasonPass();
    Routine<> TellSeasonEnd();
    void OnCompleteMission(const std::vector<int32_t>& missions);
    void OnKickClub(const std::string& clubName);
    void OnNewDay();
    void OnPress(SceneObject* pressed, bool begins);
    Routine<> RenewAccount();

    RoutineHandle m_popups, m_renewal, m_seasonEnd;
    float m_rested = 0;  // seconds without a touch, while the renewal waits

public:
    // Not called by the game itself.
    static Routine<> ReqRefresh();          // renews the user's record if the scene before was a match
    static void DelectAccount_Coroutine();  // shows a deletion that is under way if the scene before was the login
};
