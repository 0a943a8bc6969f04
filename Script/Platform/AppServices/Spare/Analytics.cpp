#include "Script/Platform/AppServices/Spare/Analytics.h"

#include "Script/Platform/StandIns/AnalyticsSink.h"

using Platform::AnalyticsSink;

void Analytics::SetMetadata(std::string_view _name, const JsonValue& _property) {
    AnalyticsSink::Add(AnalyticsSink::eService::CrashReports, "metadata", {{_name, _property.Text()}});
}

void Analytics::SendEvent(std::string_view _name, const std::vector<SBParameter>& _param) {
    JsonValue values = JsonValue::Map();
    for (const SBParameter& parameter : _param) {
        if (values.Has(parameter.name)) throw std::invalid_argument("Two parameters are named " + parameter.name);
        values.Append(parameter.name, parameter.value);
    }
    AnalyticsSink::AddMap(AnalyticsSink::eService::Engine, _name, values);
}
