#pragma once
// The values that analytics calls carry.
#include "Script/Game.h"
#include "engine/data/Json.h"

namespace Platform {

// One argument of a custom event: a plain value (text, number, flag, date, list or map) or a record.
class EventArgument {
public:
    template<std::convertible_to<JsonValue> T> EventArgument(const T& value) : m_value(value) {}
    template<std::derived_from<Record> T> EventArgument(const T& record) : m_record(std::make_shared<T>(record)) {}
    template<std::derived_from<Record> T> EventArgument(std::shared_ptr<T> record) : m_record(std::move(record)) {}

    const JsonValue& Value() const { return m_value; }                                        // none for a record
    template<class T> const T* As() const { return dynamic_cast<const T*>(m_record.get()); }  // or none

private:
    JsonValue m_value;
    std::shared_ptr<const Record> m_record;
};
using EventArguments = std::vector<EventArgument>;

// A purchase with real money.
struct Revenue {
    std::string key, inAppID, currency;
    double value = 0;
    EventArguments arg;
};

// One advert that was shown.
struct AdImpression {
    std::string adNetwork, adFormat, placement, country;
    std::optional<double> revenue;  // US dollars
};

}  // namespace Platform
