// Leads from the lobby or a match back to the login when the connection to the game server is lost for good. It listens
// for the whole session, so a loss between two scenes is heard too. The login scene offers another try by itself.
#include "Script/Data/Texts/Extensions.h"
#include "Script/Framework/Single.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Network/NetworkErrors.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "Script/Session/KXUtil_Exit.h"
#include "Script/Session/ServerInfo.h"

namespace {

Routine<> TellOfLoss() {
    if (!ServerInfo::ProcessServerState(co_await ServerInfo::GetServerStateAsync())) co_return;
    ServerInfo::Show({.kind = SessionPopup::Kind::ForcedError,  // it is the only way on
                      .title = Extensions::Get(eString::Common_Network_Alert_Title),
                      .text = Extensions::Get(eString::Common_Network_ServerDisconnected),
                      .ok = KXUtil::MoveToLogin});
}

void OnCompleteDisconnect(std::exception_ptr error) {
    if (KXSceneManagerKXT::IsNull()) return;
    const KXSceneManagerKXT& scenes = *Single::Scene();
    if (!scenes.IsCurrentScene(eSceneType::Lobby) && !scenes.IsCurrentScene(eSceneType::InGame)) return;
    Log(Format("OnCompleteDisconnect : {0}", error ? Network::ErrorAs(error)->what() : ""));
    if (error) Run(TellOfLoss());
}

void ListenForLoss(ServerInfo& session) {
    session.OnCompleteDisconnect.Add({&session, "TellOfLoss", OnCompleteDisconnect});
}

}  // namespace

SESSION_SETUP(ListenForLoss)
