/*
 * Records events in a bounded list: Add packs its pairs into a JSON map, and AddMap masks and
 * stores it.
 */
#include "Script/Platform/StandIns/AnalyticsSink.h"

#include "Script/Platform/Secrets.h"

namespace Platform {

void AnalyticsSink::Add(eService service, std::string_view name, Values values) {
    JsonValue map = JsonValue::Map();
    for (const auto& [key, value] : values) map.Set(key, value);
    AddMap(service, name, map);
}

void AnalyticsSink::AddMap(eService service, std::string_view name, const JsonValue& values) {
    std::deque<Entry>& entries = Instance().m_entries;
    entries.push_back({service, std::string(name), Secrets::Masked(values).Json(JsonValue::Letters::Ascii)});
    // Each call adds one entry, so removing one is enough to hold the limit.
    if (entries.size() > Capacity) entries.pop_front();
}

}  // namespace Platform
