/*
 * Leads to practice, the friendly match and the event mode, the first and last through Lobby's
 * static functions. Its subscription to the event model lasts from Focus to OutFocus. OpenInfo and
 * CloseInfo add and remove the same back-key action, so that the key closes an open panel first.
 */
#include "Script/UI/Lobby/LobbyMode.h"

#include "Script/ClientGameData/EventMode.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/UserInfo.h"
#include "Script/Records/Account.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Framework/BackKeyManager.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Lobby/Lobby.h"
#include "Script/UI/Lobby/LobbyRules.h"
#include "Script/UI/Search/PvPFriendlyMenu.h"

using namespace ClientGameData;

void LobbyMode::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    CloseInfo();
    GameDataManager::AddHandle<EventMode>(Call<&LobbyMode::ShowEventMode>(this));
    ShowEventMode();
}

void LobbyMode::OutFocus(bool isHide) {
    GameDataManager::RemoveOwner(this);
    BaseUI::OutFocus(isHide);
}

void LobbyMode::ShowEventMode() {
    const bool hasEvent = LobbyRules::IsEventModeOpen(Model<EventMode>().CurEventMode().get(),
                                                      Model<UserInfo>().Data().UserLevel, ServerInfo::ServerTime());
    // Exactly one of the two looks is shown; a player of level 5 sees the grey one even while an
    // event runs.
    Go_EventModeActvie->SetActive(hasEvent);
    Go_EventModeGray->SetActive(!hasEvent);
}

void LobbyMode::OnClick_Practice() { Lobby::StartPractice(); }

void LobbyMode::OnClick_Friendly() { KXUIManager::Instance()->OpenUI<PvPFriendlyMenu>(); }

void LobbyMode::OnClick_EventMode() { Lobby::OpenEventMode(); }

void LobbyMode::OpenInfo(SceneObject& panel) {
    panel.SetActive(true);
    infoCloser->SetActive(true);
    BackKeyManager::Instance()->Add_BackKeyAction(Call<&LobbyMode::CloseInfo>(this));
}

void LobbyMode::CloseInfo() {
    // Hides all the panels, as it isn't told which is open, so Focus can call it when none is.
    for (const auto& shown : {Go_PracticeInfo, Go_FriendlyInfo, Go_EventModeInfo, infoCloser}) shown->SetActive(false);
    BackKeyManager::Instance()->Del_BackKeyAction(Call<&LobbyMode::CloseInfo>(this));
}

DESCRIBE(LobbyMode)
SCREEN(LobbyMode)
