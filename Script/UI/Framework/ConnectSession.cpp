// Gives the session its popups and its wait overlay.
#include "Script/Data/Texts/Extensions.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Network/TcpNetworkClient.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "Script/Session/KXUtil_Exit.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Framework/ExceptionHandler.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Framework/WaitingNetwork.h"
#include "Script/UI/Notices/PopupNPC.h"

namespace {

void ShowPopup(SessionPopup popup) {
    PopupManager* popups = PopupManager::Instance();
    if (!popups) return;
    const Callback<> ok(nullptr, "ok", popup.ok), cancel(nullptr, "cancel", popup.cancel);
    const auto open = [&](PopupType type, auto operation) {
        (popups->*operation)(type, popup.title, popup.text, popup.okText, popup.cancelText, ok, cancel, false);
    };
    switch (popup.kind) {
    case SessionPopup::Kind::Toast: return open(PopupType::Type4_Toast, &PopupManager::Open_Popup_2);
    case SessionPopup::Kind::TwoButtons: return open(PopupType::Type2_TwoBtn, &PopupManager::Open_Popup_2);
    case SessionPopup::Kind::Error: return open(PopupType::Type5_ErrorMsg, &PopupManager::Open_Popup_2);
    case SessionPopup::Kind::ForcedError: return open(PopupType::Type5_ErrorMsg, &PopupManager::Open_ForcePopup_2);
    }
}

void ShowMaintenance(TimeSpan left) {
    KXUIManager::Instance()->OpenUI<PopupNPC>()->Show(Extensions::Get(eString::Common_Network_Maintenance), {}, left,
                                                      {nullptr, "Quit", KXUtil::Quit});
}

bool IsInPvPMatch() {
    return !KXSceneManagerKXT::IsNull() && Single::Scene()->IsCurrentScene(eSceneType::InGame) &&
           Single::GameInfo()->m_bInGame && KXHardKXT::IsPvPMode();
}

void ConnectScreens(ServerInfo& session) {
    session.ports.ShowPopup = ShowPopup;
    session.ports.ClosePopup = [] { PopupManager::Instance()->Close_Popup(); };
    session.ports.CloseToast = [](std::string_view text) { PopupManager::Instance()->Close_Message(text); };
    session.ports.ShowMaintenance = ShowMaintenance;
    session.ports.SetServerException = ExceptionHandler::SetServerException;
    session.ports.ClearException = ExceptionHandler::ClearException;
    session.OnWaitingChanged.Add({&session, "CheckActive", WaitingNetwork::CheckActive});
    WaitingNetwork::SetNetworking(ServerInfo::IsWaiting);
    Network::TcpClientCommon::Instance().IsInPvPMatch = IsInPvPMatch;
}

}  // namespace

SESSION_SETUP(ConnectScreens)
