#pragma once
// The engine's own analytics and crash reports. It takes typed events only, and collects only with the player's
// consent.
#include "Script/Platform/Analytics/EventRecords.h"
#include "Script/Platform/BasePlatform.h"
#include "Script/Platform/Capabilities.h"

namespace Platform {

class CorexPlatform : public BasePlatform, public IAnalytics, public IRequestAuth {
public:
    void SetUser(const std::string& id) override { SetUserProperty("UserId", id); }
    void SetUserProperty(std::string_view name, const JsonValue& property) override { SetMetaData(name, property); }
    void SetMetaData(std::string_view name, const JsonValue& property) override;

    using IAnalytics::CustomEvent;
    void CustomEvent(const ICorexAnalyticsParam& param);

    void StartDataCollection(bool isBetterAD);  // without the consent it stops collecting
    void StopDataCollection();

    static std::string GetParam_InningInfo(int inningCount);  // "3UP" or "3DN", by the running match's half

    bool isCollection = true;  // collecting may be started and stopped

private:
    bool isStartDataCollection = false;
};

}  // namespace Platform
