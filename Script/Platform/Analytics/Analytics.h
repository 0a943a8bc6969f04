#pragma once
// The game's one way to report analytics: each call goes to every loaded adapter that can take it. No call throws,
// and before the login scene has loaded the adapters all of them do nothing.
//
//   Analytics::SendEvent("af_login");
//   Analytics::CustomEvent("sinked_gems", "quest_refresh", price);
#include "Script/Platform/Analytics/EventArgument.h"

namespace Platform {

struct ICorexAnalyticsParam;

class Analytics {
public:
    static void SetUser(const std::string& id);
    static void SetUserProperty(std::string_view name, const JsonValue& property);
    static void SetMetaData(std::string_view name, const JsonValue& property);

    static void SendEvent(std::string_view key);
    // The keys and their arguments stand in QUPellarkPlatform_Events.cpp, the records in EventRecords.h.
    template<class... A> static void CustomEvent(std::string_view key, const A&... arg) {
        CustomEvent(key, EventArguments{EventArgument(arg)...});
    }
    static void CustomEvent(std::string_view key, const EventArguments& arg);
    static void CustomEvent_Corex(const ICorexAnalyticsParam& analyticsParam);  // to the engine's analytics only
    static void AnlyticsPromoTrigger(std::string_view promotionType, int triggerNumber, DateTime disabledAt,
                                     int offerId);

    // Reports what a server's answer has granted. `id` is attached to the currency events; `product` is what the store
    // sold, unless that is the id. Other classes are ignored.
    static void CustomEvent_Result(const Record* data, std::string_view id = {}, std::string_view product = {});
    // Reports what a purchase has cost and bought, then what it has granted. `price` is the row of the shop item,
    // package, uniform or picture that was sold.
    static void CustomEvent_BuyItem(const Record* info, const Record* price = nullptr);

    static void SendRevenue(std::string key, std::string inAppID, std::string currency, double price,
                            EventArguments arg = {});
    static void SendAdRevenue(const AdImpression& impressionData);
    static void SendAdRevenue(std::string_view adType, double revenue);

    static void OnApplicationPause(bool pauseStatus);
    static void OnApplicationQuit();
};

}  // namespace Platform
