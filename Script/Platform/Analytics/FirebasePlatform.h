#pragma once
// The analytics SDK: plain events and the revenue of adverts. The login starts it once the terms are accepted.
#include "Script/Platform/BasePlatform.h"
#include "Script/Platform/Capabilities.h"

namespace Platform {

class FirebasePlatform : public BasePlatform, public IAnalytics, public IRequestAuth {
public:
    Routine<bool> StartSDKAsync();
    static bool HasDefaultApp();  // the adapter is loaded and its SDK has started

    void SetUser(const std::string& id) override;
    void SendEvent(std::string_view key) override;
    using IAnalytics::SendAdRevenue;
    void SendAdRevenue(const AdImpression& impressionData) override;
    void SetPrivacyInfo(eTypeTargetAD typeTargetAD, bool isBetterAD, eConsent privcyType) override;

private:
    bool isStartSDK = false;
};

}  // namespace Platform
