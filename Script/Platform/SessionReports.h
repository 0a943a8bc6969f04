#pragma once
// Listens to the session and the account's models, which lie below the platform layer, and does for them what needs
// an adapter: their analytics, the social link's id, and the server's block of advert SDKs.
#include "Script/Game.h"

class ServerInfo;
struct OnPromoTrigger;

namespace Platform {

class SessionReports : public Tracked {
public:
    static void Connect(ServerInfo& session);

private:
    void OnLogin();
    void OnQuestComplete(int questIDN);
    void OnPromotion(const OnPromoTrigger& promotion);
};

}  // namespace Platform
