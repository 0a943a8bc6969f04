#include "Script/Platform/Consent/RequestAuth.h"

#include "Script/Platform/PlatformManager.h"
#include "Script/Platform/StandIns/DorleCorex.h"

namespace Platform {

void RequestAuth::SetPrivacyInfo(eTypeTargetAD typeTargetAD, bool isBetterAD, const ConsentMode& consentMode) {
    SetPrivacyInfo(typeTargetAD, isBetterAD, GetConsent(consentMode));
}

void RequestAuth::SetPrivacyInfo(eTypeTargetAD typeTargetAD, bool isBetterAD, IRequestAuth::eConsent consent) {
    PlatformManager::ForEach<IRequestAuth>(
        [&](IRequestAuth& adapter) { adapter.SetPrivacyInfo(typeTargetAD, isBetterAD, consent); });
}

IRequestAuth::eConsent RequestAuth::GetConsent(const ConsentMode& consentMode) {
    return static_cast<IRequestAuth::eConsent>((consentMode.AnalyticsStorage ? IRequestAuth::AnalyticsStorage : 0) |
                                               (consentMode.AdStorage ? IRequestAuth::AdStorage : 0) |
                                               (consentMode.AdUserData ? IRequestAuth::AdUserData : 0) |
                                               (consentMode.AdPersonalization ? IRequestAuth::AdPersonalization : 0));
}

void RequestAuth::RequestIDFA(const Callback<int>& callback) {
    constexpr int Unsupported = -1;
    PlatformManager::ForEach<IRequestAuth>([&](IRequestAuth& adapter) {
        adapter.GetIDFA() == Unsupported ? callback(Unsupported) : adapter.RequestIDFA(callback);
    });
}

int RequestAuth::GetIDFA() {
    const auto* adapter = PlatformManager::Find<IRequestAuth>();
    return adapter ? adapter->GetIDFA() : 0;
}

}  // namespace Platform
