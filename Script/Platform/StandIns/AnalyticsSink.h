#pragma once
// Stands in for every service that only listens: analytics, attribution, crash reports, the advert SDKs' privacy
// calls. It keeps the latest events in memory, tokens masked, and sends nothing.
#include <deque>

#include "Script/Game.h"
#include "engine/data/Json.h"

namespace Platform {

class AnalyticsSink {
public:
    static constexpr size_t Capacity = 200;

    NAMED_ENUM(eService, Engine = 0, CrashReports, Partner, AnalyticsSdk, Attribution, RewardedVideo, Billboards,
               SocialNetwork, PlatformSdk)
    struct Entry {
        eService service;
        std::string name, json;
    };

    static AnalyticsSink& Instance() { return Runtime::Current().Service<AnalyticsSink>(); }
    using Values = std::initializer_list<std::pair<std::string_view, JsonValue>>;
    static void Add(eService service, std::string_view name, Values values = {});
    static void AddMap(eService service, std::string_view name, const JsonValue& values);

    const std::deque<Entry>& Entries() const { return m_entries; }  // oldest first
    void Clear() { m_entries.clear(); }

private:
    std::deque<Entry> m_entries;
};

}  // namespace Platform
