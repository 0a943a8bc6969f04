#include "Script/Platform/Analytics/Analytics.h"

#include "Script/Framework/Single.h"
#include "Script/Platform/Analytics/CorexPlatform.h"
#include "Script/Platform/PlatformManager.h"
#include "Script/Records/LoginRecord.h"
#include "Script/Records/ServerTime.h"

namespace Platform {

namespace {
template<class F> void ToAll(F call) { PlatformManager::ForEach<IAnalytics>(call); }
}  // namespace

void Analytics::SetUser(const std::string& id) {
    ToAll([&](IAnalytics& adapter) { adapter.SetUser(id); });
}

void Analytics::SetUserProperty(std::string_view name, const JsonValue& property) {
    ToAll([&](IAnalytics& adapter) { adapter.SetUserProperty(name, property); });
}

void Analytics::SetMetaData(std::string_view name, const JsonValue& property) {
    ToAll([&](IAnalytics& adapter) { adapter.SetMetaData(name, property); });
}

void Analytics::SendEvent(std::string_view key) {
    ToAll([&](IAnalytics& adapter) { adapter.SendEvent(key); });
}

void Analytics::CustomEvent(std::string_view key, const EventArguments& arg) {
    ToAll([&](IAnalytics& adapter) {
        // Corex gets its events from CustomEvent_Corex.
        if (typeid(adapter) != typeid(CorexPlatform)) adapter.CustomEvent(key, arg);
    });
}

void Analytics::CustomEvent_Corex(const ICorexAnalyticsParam& analyticsParam) {
    PlatformManager::ForEach<CorexPlatform>([&](CorexPlatform& adapter) { adapter.CustomEvent(analyticsParam); });
}

void Analytics::AnlyticsPromoTrigger(std::string_view promotionType, int triggerNumber, DateTime disabledAt,
                                     int offerId) {
    const int64_t millisecondsLeft = (disabledAt - ServerTime()).ticks / (TimeSpan::PerSecond / 1000);
    CustomEvent("promo_trigger", std::to_string(Single::Login()->AccountIdx), promotionType, triggerNumber,
                millisecondsLeft, offerId);
}

void Analytics::SendRevenue(std::string key, std::string inAppID, std::string currency, double price,
                            EventArguments arg) {
    const Revenue revenue{std::move(key), std::move(inAppID), std::move(currency), price, std::move(arg)};
    ToAll([&](IAnalytics& adapter) { adapter.SendRevenue(revenue); });
}

void Analytics::SendAdRevenue(const AdImpression& impressionData) {
    ToAll([&](IAnalytics& adapter) { adapter.SendAdRevenue(impressionData); });
}

void Analytics::SendAdRevenue(std::string_view adType, double revenue) {
    ToAll([&](IAnalytics& adapter) { adapter.SendAdRevenue(adType, revenue); });
}

void Analytics::OnApplicationPause(bool pauseStatus) {
    ToAll([&](IAnalytics& adapter) { adapter.OnApplicationPause(pauseStatus); });
}

void Analytics::OnApplicationQuit() {
    ToAll([](IAnalytics& adapter) { adapter.OnApplicationQuit(); });
}

}  // namespace Platform
