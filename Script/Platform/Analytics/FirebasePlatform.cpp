/*
 * Writes the analytics SDK's records and runs its start as a coroutine. The flag isStartSDK is set
 * only when that start succeeds. Advert revenue and consent that arrive earlier are dropped and
 * not kept for later, so consent has to be passed after the start; users and plain events are
 * written without that check.
 */
#include "Script/Platform/Analytics/FirebasePlatform.h"

#include "Script/Platform/PlatformManager.h"
#include "Script/Platform/StandIns/AnalyticsSink.h"
#include "Script/Platform/StandIns/Faults.h"

namespace Platform {

using enum AnalyticsSink::eService;

Routine<bool> FirebasePlatform::StartSDKAsync() {
    if (isStartSDK) {
        Log("Already Start SDK");
        co_return true;
    }
    co_await NextFrame();
    // A fault leaves isStartSDK false, so a later call tries the start again instead of returning
    // early.
    if (const std::optional<Fault> fault = Faults::Take(eStandIn::AnalyticsStart)) {
        LogError(Format("Could not resolve all Firebase dependencies: {0}", fault->code));
        co_return false;
    }
    AnalyticsSink::Add(AnalyticsSdk, "collection", {{"enabled", true}});
    Log("FirebasePlatform - StartSDK");
    isStartSDK = true;
    co_return true;
}

bool FirebasePlatform::HasDefaultApp() {
    // The lookup may find no adapter, which gives the same false as an SDK that has not started.
    const auto* adapter = PlatformManager::Find<FirebasePlatform>();
    return adapter && adapter->isStartSDK;
}

void FirebasePlatform::SetUser(const std::string& id) { AnalyticsSink::Add(AnalyticsSdk, "user", {{"id", id}}); }

void FirebasePlatform::SendEvent(std::string_view key) { AnalyticsSink::Add(AnalyticsSdk, key); }

void FirebasePlatform::SendAdRevenue(const AdImpression& impressionData) {
    if (!isStartSDK) return;
    AnalyticsSink::Add(AnalyticsSdk, "custom_ad_impression",
                       {{"ad_platform", "ironSource"},
                        {"ad_source", impressionData.adNetwork},
                        {"ad_unit_name", impressionData.adFormat},
                        {"ad_format", impressionData.adFormat},
                        {"currency", "USD"},
                        {"value", impressionData.revenue.value_or(0)}});
}

void FirebasePlatform::SetPrivacyInfo(eTypeTargetAD typeTargetAD, bool isBetterAD, eConsent privcyType) {
    if (!isStartSDK) return;
    Log("SetPrivacyInfo -- FirebasePlatform");
    // Under OptIn_CMP each purpose follows its own bit; under any other type all four follow
    // isBetterAD. OptIn_CMP with AdStorage alone grants ad_storage and denies the other three.
    const auto verdict = [&](eConsent bit) {
        return (typeTargetAD == eTypeTargetAD::OptIn_CMP ? (privcyType & bit) != 0 : isBetterAD) ? "granted" : "denied";
    };
    AnalyticsSink::Add(AnalyticsSdk, "consent",
                       {{"ad_storage", verdict(AdStorage)},
                        {"analytics_storage", verdict(AnalyticsStorage)},
                        {"ad_user_data", verdict(AdUserData)},
                        {"ad_personalization", verdict(AdPersonalization)}});
}

}  // namespace Platform
