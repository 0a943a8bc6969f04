#include "Script/Platform/AppServices/Spare/Analytics.h"

#include "Script/Platform/StandIns/AnalyticsSink.h"

using Platform::AnalyticsSink;

void Analytics::SetMetadata(std::string_view name, const JsonValue& property) {
    AnalyticsSink::Add(AnalyticsSink::eService::CrashReports, "metadata", {{name, property.Text()}});
}

void Analytics::SendEvent(std::string_view name, const std::vector<SBParameter>& parameters) {
    JsonValue values = JsonValue::Map();
    for (const SBParameter& parameter : parameters) {
        if (values.Has(parameter.name)) throw std::invalid_argument("Two parameters are named " + parameter.name);
        values.Append(parameter.name, parameter.value);
    }
    AnalyticsSink::AddMap(AnalyticsSink::eService::Engine, name, values);
}
