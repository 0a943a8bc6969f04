#pragma once
// Listens to the session and the account's models, which lie below the platform layer, and does for them what needs
// an adapter: their analytics, the social link's id, the server's block of advert SDKs, and the store.
#include "Script/Game.h"

class ServerInfo;
struct OnPromoTrigger;
struct OnRewardClaimed;

namespace Platform {

class SessionReports : public Tracked {
public:
    static void Connect(ServerInfo& session);

private:
    void OnLogin();
    void OnQuestComplete(int questIDN);
    void OnPromotion(const OnPromoTrigger& promotion);
    void OnReward(const OnRewardClaimed& reward);
};

}  // namespace Platform
