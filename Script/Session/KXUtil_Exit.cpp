#include "Script/Session/KXUtil_Exit.h"

#include "Script/Framework/Single.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "Script/Session/ServerInfo.h"

void KXUtil::Quit() { Runtime::Current().Quit(); }

void KXUtil::MoveToLogin() {
    ServerInfo& session = *ServerInfo::Instance();
    if (session.ports.ClearClubGroup) session.ports.ClearClubGroup();
    session.Disconnect_Tcp();
    KXSceneManagerKXT& scenes = *Single::Scene();
    scenes.IsCurrentScene(eSceneType::Login) ? scenes.Reload() : scenes.GoTo(eSceneType::Login);
    if (session.ports.ClearException) session.ports.ClearException();
}
