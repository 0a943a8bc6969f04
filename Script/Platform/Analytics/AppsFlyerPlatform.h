#pragma once
// The attribution SDK: the few events that tell whether a new player stays, and the revenue of adverts.
#include "Script/Platform/BasePlatform.h"
#include "Script/Platform/Capabilities.h"

namespace Platform {

class AppsFlyerPlatform : public BasePlatform, public IAnalytics, public IRequestAuth {
public:
    void Init() override;
    void StartSDK();

    void SetUser(const std::string& id) override;
    void SendEvent(std::string_view key) override;  // only the keys of its renaming list
    void SendAdRevenue(const AdImpression& impressionData) override;
    void SendAdRevenue(std::string_view adType, double revenue) override;
    void SetPrivacyInfo(eTypeTargetAD typeTargetAD, bool isBetterAD, eConsent privcyType) override;
};

}  // namespace Platform
